/*
 * Exercises the helpers of the app layer against a fake platform and an in-memory configuration. A
 * test puts the platform's replies into Native->Answers, runs a helper, then reads back as text
 * what was called with TakeCalls. Log lines that a helper will write are announced with
 * ExpectLogged before the helper runs. Tests that depend on time step it themselves with Frame.
 */
#include <gmock/gmock.h>

#include <numeric>
#include <set>

#include "app/common/DeeplinkStorage.h"
#include "app/common/EDebugUtils.h"
#include "app/common/JexoConfigExt.h"
#include "app/common/ListExtensions.h"
#include "app/common/TaskExtensions.h"
#include "app/common/ViewExtensions.h"
#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/ColorGradient.h"
#include "game/hints/BoosterTypeExtension.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct CommonTest : savedata::SaveDataTest {
    // The last event as it was sent.
    std::string Sent() {
        // Taking the calls also empties the record, so each use sees what was sent since the use
        // before it. With no calls the result is an empty string, which fails the StartsWith
        // checks instead of reading the back of an empty list.
        platform::Calls calls = Native->TakeCalls();
        return calls.empty() ? "" : calls.back();
    }
};

TEST_F(CommonTest, ReportsHandledFailures) {
    ExpectLogged("config, -: - (no_data)");
    ExpectLogged("sync, player: a");
    ExpectLogged("std::runtime_error full (invalid_usage)");
    const std::string start = "AnalyticsSendEvent(game_handled_exception|{\"module\":\"game\",";
    // An empty object and an empty message are left out of the event, while the source is written
    // even when empty, as the third case shows.
    EDebugUtils::LogToLocalAndAnalytics("config", "", "", GameHandledReason::no_data);
    EXPECT_THAT(Sent(), testing::StartsWith(start + R"("source":"config","reason":"no_data"})"));
    // The newline, tab, quote and backslash are dropped from the message and the space stays, so
    // "ab c" is sent and the JSON needs no escapes.
    EDebugUtils::LogToLocalAndAnalytics("sync", "player", "a\n\t\"b\\ c", "logic_error");
    EXPECT_THAT(Sent(), testing::StartsWith(
                            start + R"("source":"sync","reason":"logic_error","object":"player","message":"ab c"})"));
    EDebugUtils::LogToLocalAndAnalytics({}, {}, std::runtime_error("full"), GameHandledReasonClient::invalid_usage);
    EXPECT_THAT(Sent(), testing::StartsWith(
                            start + R"("source":"","reason":"invalid_usage","message":"std::runtime_error full"})"));
}

TEST_F(CommonTest, ShufflesIntoEveryOrder) {
    std::map<std::vector<int>, int> seen;
    // Three items have 6 orders, so 6000 shuffles give about 1000 of each. The spread of such a
    // count is about 29, so a fair shuffle practically never leaves the tolerance of 200.
    for (int i = 0; i < 6000; ++i) {
        std::vector<int> list{1, 2, 3};
        ListExtensions::ShuffleInPlace(list);
        ++seen[list];
    }
    EXPECT_EQ(seen.size(), 6u);
    for (const auto& [order, count] : seen) EXPECT_NEAR(count, 1000, 200);
    std::vector<int> none;
    ListExtensions::ShuffleInPlace(none);
    EXPECT_THAT(none, IsEmpty());
}

TEST_F(CommonTest, LeavesOtherDrawsAloneWhenItShuffles) {
    auto draw = [&](bool shuffles) {
        // Both runs start from the same seed. If the shuffle drew from the app's generator, the
        // number drawn after it would differ.
        App->GetRandom().Seed(7);
        std::vector<int> list{1, 2, 3, 4};
        if (shuffles) ListExtensions::ShuffleInPlace(list);
        return App->GetRandom().Range(0, 1'000'000);
    };
    EXPECT_EQ(draw(false), draw(true));
}

TEST_F(CommonTest, ReadsCountsOfTheConfiguration) {
    // The key is not set yet, and the negative fallback itself is raised to 0. A stored -1 gives
    // way to the fallback 3, but a stored 0 is a valid count and stays.
    EXPECT_EQ(JexoConfigExt::GetConfigIntZeroOrMore(*Config, "count", -5), 0);
    Config->Set("count", -1);
    EXPECT_EQ(JexoConfigExt::GetConfigIntZeroOrMore(*Config, "count", 3), 3);
    Config->Set("count", 0);
    EXPECT_EQ(JexoConfigExt::GetConfigIntZeroOrMore(*Config, "count", 3), 0);
}

TEST_F(CommonTest, HasAPlaceForTheAdvertThatPaysAHint) {
    EXPECT_STREQ(game::BoosterTypeExtension::ToPlacement(savedata::BoosterType::Hint), "game_hint");
    EXPECT_THROW(game::BoosterTypeExtension::ToPlacement(savedata::BoosterType::SoftHint), std::out_of_range);
}

TEST_F(CommonTest, AsksTheDeviceForItsLink) {
    DeeplinkStorageAndroid links;
    Native->Answers["GetDeeplink"] = std::string("vellicor://level?id=3");
    EXPECT_EQ(links.GetDeeplink(), "vellicor://level?id=3");
    // Throws away the record of GetDeeplink, so that the list below holds the reset alone.
    Native->TakeCalls();
    links.ClearDeepLink();
    EXPECT_THAT(Native->TakeCalls(), ElementsAre("ResetDeeplink()"));
}

// The co_await makes this a coroutine for either argument, so even the immediate failure passes
// through the coroutine's promise.
Routine Fail(bool later) {
    if (later) co_await NextFrame();
    throw std::runtime_error(later ? "later" : "now");
}

TEST_F(CommonTest, TellsHowForgottenTasksFail) {
    ExpectLogged("runtime_error: now");
    std::vector<std::string> errors;
    auto note = [&](const std::exception& error) { errors.push_back(error.what()); };
    // Started first but noted second, because it fails a frame later than the next one.
    TaskExtensions::FireAndForget(Fail(true), note);
    TaskExtensions::FireAndForget(Fail(false), note);
    // Without a handler the failure goes to the log, where the line announced at the top expects
    // it.
    TaskExtensions::FireAndForget(Fail(false));
    Frame();
    Frame();
    EXPECT_THAT(errors, ElementsAre("now", "later"));
}

TEST_F(CommonTest, ChangesGradientsKeyByKey) {
    ColorGradient gradient({{0, White}, {0.5f, Black}});
    // Both keys change colour and keep their times; after that the second key alone moves from 0.5
    // to 1.
    GradientExtensions::SetColorForAllKeys(gradient, Clear);
    GradientExtensions::SetTimeForColorKeyByIndex(gradient, 1, 1);
    EXPECT_EQ(gradient, ColorGradient({{0, Clear}, {1, Clear}}));
    EXPECT_THROW(GradientExtensions::SetTimeForColorKeyByIndex(gradient, 1, 2), std::out_of_range);
}

TEST_F(CommonTest, PlacesRectangles) {
    std::shared_ptr<Node> root = Node::Make();
    auto* parent = root->Add<Rectangle>();
    parent->SetSize({200, 100});
    auto* child = root->AddChild()->Add<Rectangle>();
    child->SetSize({50, 20});
    LayoutRectExtensions::SetAnchorsWithCurrentSize(*child, {0, 0}, {1, 1});
    EXPECT_EQ(child->Size(), Vec2(50, 20));
    // The scale of the root applies to parent and child alike, so it cancels out in the parent's
    // space: the first corner stays at minus half of 50 by 20.
    root->SetScale(2);
    EXPECT_EQ(LayoutRectExtensions::GetLocalCorners(*child, *parent)[0], Vec3(-25, -10, 0));
    EXPECT_EQ(LayoutRectExtensions::GetRootCanvas(*child), nullptr);
}

}  // namespace
}  // namespace vellicor::app
