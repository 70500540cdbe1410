/*
 * Checks parts of placing that depend on configured features: placing on release, the visibility
 * of the lines and the counting of failed placements. SetUp loads the shipped configuration, lets
 * FixedValues answer for single numbers and binds the result for the code under test to find.
 * Tests change a number in `values` and then ask a wrapper, sometimes a new one, because some of
 * it is read only at the start. What would go to analytics ends up as text in Reports.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "app/analytics/EventsSenders.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/assets/Assets.h"
#include "game/deck/StandardDeck.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "game/pieces/PulledPieceTracker.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::game {
namespace {

using tests::BoardScene;

struct FixedValues : app::IConfigValueProvider {
    std::map<app::ConfigValue, int> Numbers;

protected:
    // A key without a number returns false and leaves the value alone. Otherwise the type itself
    // writes the integer, so this class needn't know what kind of field `value` points to.
    bool Read(app::ConfigValue key, const ValueType& type, void* value) override {
        auto found = Numbers.find(key);
        if (found != Numbers.end()) type.WriteInteger(value, found->second);
        return found != Numbers.end();
    }
};

struct Reports : app::IPieceEventsSender {
    std::vector<std::string> Said;
    void SendPiecePulled(levels::LevelModel&, const std::string& id) override { Said.push_back("pulled " + id); }
    void SendMatchFailed(levels::LevelModel&, const std::string& id, float seconds) override {
        // Rounded to whole seconds, so the few milliseconds a test takes itself don't show in the
        // text.
        Said.push_back("failed " + id + " after " + std::to_string(std::lround(seconds)));
    }
};

// The game's own configuration, with numbers of the test's choice.
struct PlacingVariantsTest : ::testing::Test {
    tests::Player player{{.Begin = [] { BoardScene::ShowMadeUp(3, 200); }}};
    std::shared_ptr<FixedValues> values = std::make_shared<FixedValues>();
    std::shared_ptr<Reports> reports = std::make_shared<Reports>();
    std::shared_ptr<ContextBase> services = std::make_shared<ContextBase>();

    void SetUp() override {
        auto config = App().GetAssets().Get<app::FeatureConfig>(app::FeatureConfig::Shipped);
        // Initialized before it is bound, so whoever finds it in the context gets it ready for
        // use.
        auto features = std::make_shared<app::FeatureWrapper>();
        features->Initialize(config, values, nullptr);
        services->Bind<app::FeatureWrapper>(features);
        services->Bind<app::IPieceEventsSender>(reports);
        ProjectContext::GetGlobalContext().RegisterContext(services);
        player.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
    }
};

TEST_F(PlacingVariantsTest, ThePlayerChoosesWhereTheFeatureIsOn) {
    auto& playerData = BoardScene::Service<savedata::PlayerData>();
    // Makes a new wrapper each time, as a new start of the game would, because Initialize is where
    // the feature meets the player's saved choice.
    auto start = [&] {
        auto input = std::make_shared<PlaceOnReleaseWrapper>();
        input->Initialize(playerData, BoardScene::Service<VellicorGameEvents>());
        return input;
    };
    EXPECT_TRUE(start()->PlacesOnDrag());
    // With the feature off nothing is written, so the player still counts as not having chosen.
    EXPECT_TRUE(playerData.IsPieceOnReleaseValueUndefined());

    values->Numbers[app::ConfigValue::place_on_release] = 1;
    auto input = start();
    EXPECT_TRUE(input->IsChoiceOffered());
    EXPECT_FALSE(input->PlacesOnDrag());
    // With the feature on, the start itself has stored a choice, which is placing on release.
    EXPECT_FALSE(playerData.IsPieceOnReleaseValueUndefined());
    playerData.SetIsPieceOnReleaseEnabled(false);
    // The same wrapper follows a later change of the player's choice without being initialized
    // again.
    EXPECT_TRUE(input->PlacesOnDrag());
    playerData.SetIsPieceOnReleaseEnabled(true);
    EXPECT_FALSE(input->PlacesOnDrag());
}

TEST_F(PlacingVariantsTest, LinesAreAsVisibleAsTheFileSays) {
    const std::string file = core::ApplicationUtils::SaveDirectory() + "/transparency_lines_config.json";
    variants::TransparencyLinesWrapper lines;
    // With the feature off the lines are fully visible, and asking leaves no file behind.
    EXPECT_EQ(lines.GetTransparencyForStage(1), 1);
    EXPECT_FALSE(std::filesystem::exists(file));

    values->Numbers[app::ConfigValue::transparency_lines] = 1;
    EXPECT_EQ(lines.GetTransparencyForStage(1), 1);
    // With the feature on, a missing file is made with eight entries of 100, which is fully
    // visible.
    EXPECT_EQ(variants::TransparencyLinesConfigProvider().GetConfig(), std::vector<int>(8, 100));  // made

    // The stream is a temporary and closes at the end of the statement, so the text is on the disk
    // before anyone reads it.
    std::ofstream(file) << "[40, 150]";
    variants::TransparencyLinesWrapper next;
    // Entries are percentages for stages counted from 1: 40 gives 0.4 and 150 gives 1.5, without
    // an upper limit. Stages before the first entry or after the last get 1.
    for (auto [stage, visible] : std::map<int, float>{{-1, 1}, {0, 1}, {1, 0.4f}, {2, 1.5f}, {3, 1}}) {
        EXPECT_FLOAT_EQ(next.GetTransparencyForStage(stage), visible) << stage;
    }
    // A file that can't be parsed counts like none: the stage is fully visible.
    std::ofstream(file) << "{";
    EXPECT_EQ(variants::TransparencyLinesWrapper().GetTransparencyForStage(1), 1);
}

TEST_F(PlacingVariantsTest, FailedPlacementsAreCountedAndReported) {
    auto& events = BoardScene::Service<PieceEvents>();
    auto& model = BoardScene::Service<levels::MainModel>();
    PulledPieceTracker tracker(model, events);
    tracker.Subscribe();
    DraggablePiece& piece = *BoardScene::Current().GetDeck().CurrentPieces()[0];
    tracker.OnPiecePulled(piece, true);
    // The clock is put forward instead of waiting; the report gives the time from the pull to the
    // return.
    player.SetDate(DateTime::Now().AddSeconds(3));
    events.PieceReturnToDeckEvent(&piece);
    const std::string id = piece.PieceId();
    // Taking the list out also empties it, so the count further down covers only what follows.
    EXPECT_THAT(std::exchange(reports->Said, {}), testing::ElementsAre("pulled " + id, "failed " + id + " after 3"));

    // Left on the board it has failed at once; brought back from there it hasn't failed once more.
    piece.State = DraggablePieceState::FreeOnField;
    events.PieceStartReturnToDeck({&piece, true});
    tracker.OnPiecePulled(piece, false);
    events.PieceReturnToDeckEvent(&piece);
    // The three calls together leave a single report; pulling with `false` isn't announced. The 2
    // below includes the first failure from the deck.
    EXPECT_EQ(reports->Said.size(), 1u);
    EXPECT_EQ(model.MatchFailedCount, 2);
    tracker.Unsubscribe();
    events.PieceReturnToDeckEvent(&piece);
    // After Unsubscribe the same event no longer counts.
    EXPECT_EQ(model.MatchFailedCount, 2);
}

}  // namespace
}  // namespace vellicor::game
