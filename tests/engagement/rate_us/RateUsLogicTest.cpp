/*
 * Drives the logic that decides after which win a rating prompt is due, without any window. The
 * fixture keeps storage, preferences and a fake remote configuration alive while Start replaces
 * the record and the controller, which stands for a restart of the game. Events go in through
 * RegisterEvent, and IsDue asks for the verdict. Most tests change the shared defaults or the
 * remote values between these steps and expect the controller to follow. The last test looks at
 * the saved bytes alone.
 */
#include <gtest/gtest.h>

#include "core/data/PrefsDataProvider.h"
#include "core/json/LibraryJsonProvider.h"
#include "core/utils/ApplicationUtils.h"
#include "engagement/rate_us/RateUsLogicController.h"
#include "storage/local/LocalStorage.h"
#include "tests/platform/FakeConfig.h"
#include "tests/support/Player.h"

namespace vellicor::engagement::rate_us {
namespace {

using enum RateEventType;
using enum RateUsAnalytics::RateFailedReason;

// Both values are spans of time that have passed, not dates. An empty span does not hold a prompt
// back, even when a number of days must pass after a crash.
struct TroubledDevice : INativeRateUsProvider {
    TimeSpan SinceAnr, SinceCrash;

    TimeSpan GetLastAnrDateTime() override { return SinceAnr; }
    TimeSpan GetLastCrashDateTime() override { return SinceCrash; }
    void ShowRateDialog(int) override {}
    bool OpenAppInPlayStore() override { return true; }
};

struct RateUsLogicTest : testing::Test {
    tests::Player player;
    storage::LocalStorage storage{storage::LocalStorageConfig(), nullptr};
    PrefsDataProvider preferences{std::make_shared<LibraryJsonProvider>()};
    std::shared_ptr<platform::FakeConfig> remote = std::make_shared<platform::FakeConfig>();
    std::shared_ptr<TroubledDevice> device = std::make_shared<TroubledDevice>();
    std::shared_ptr<RateUsConfig> defaults = std::make_shared<RateUsConfig>();
    std::shared_ptr<RateUsDataWrapper> record;
    // Declared last and so destroyed first: it was given a raw pointer to remote, which has to
    // outlive it.
    std::optional<RateUsLogicController> logic;

    void SetUp() override {
        defaults->Impressions = {3, 10};
        Start();
    }
    void Start() {
        record = storage.CreateDataWrapper<RateUsDataWrapper>(ApplicationUtils::OpsSaveDirectory(), "rateus_data");
        logic.emplace(defaults, record, preferences, remote.get(), device);
    }
    bool IsDue() {
        // A refusal is kept until it is cleared, so without this a later call could repeat an
        // answer from before the last win.
        logic->ClearCachedResponse();
        return logic->NeedShowRateUs().Result;
    }
    void Win(int levels, int failuresEach = 0) {
        for (int level = 0; level < levels; ++level) {
            // Failures have to come before the success, because the success closes the level they
            // are counted for.
            for (int i = 0; i < failuresEach; ++i) logic->RegisterEvent(Failure);
            logic->RegisterEvent(Success);
        }
    }
    // Returns the wins after which a prompt came.
    std::vector<int> PromptsUpTo(int wins) {
        std::vector<int> prompts;
        // Counts by the controller's own total, so a call after Start goes on from the saved wins;
        // if they already reach the limit, the result is empty.
        while (logic->SuccessCounter() < wins) {
            Win(1);
            if (!IsDue()) continue;
            prompts.push_back(logic->SuccessCounter());
            // Reports the prompt as shown, so that the plan moves on to its next entry.
            logic->RegisterEvent(ShowingRateUs);
        }
        return prompts;
    }
};

TEST_F(RateUsLogicTest, FollowsThePlanThenTheIntervalAcrossRestarts) {
    EXPECT_EQ(PromptsUpTo(8), (std::vector{3}));
    Start();
    EXPECT_EQ(PromptsUpTo(16), (std::vector{10}));  // no interval: no more
    // The interval runs from the last prompt. That was at win 10, so 10 + 5 = 15 is already past
    // at 16 wins, and the prompt comes at the very next win, 17, then at 22 and 27.
    remote->Set("rate_us_interval", 5);
    EXPECT_EQ(PromptsUpTo(28), (std::vector{17, 22, 27}));
    logic->SetAsRated();
    Start();
    EXPECT_EQ(PromptsUpTo(40), std::vector<int>());
}

TEST_F(RateUsLogicTest, ReadsTheRemoteConfigurationAndSurvivesBadValues) {
    // Lists are sorted, and blanks, a plus sign and negative numbers are accepted. One bad entry
    // rejects the whole list in favour of the defaults {3, 10}: an empty one, a letter, or
    // 4294967297, which is 2^32 + 1 and too large for a 32-bit int.
    const std::pair<const char*, std::vector<int>> lists[] = {
        {"10,3,20", {3, 10, 20}}, {" +7 ,-1", {-1, 7}}, {"3,,5", {3, 10}},
        {"a", {3, 10}},           {"", {3, 10}},        {"4294967297", {3, 10}}};
    for (const auto& [text, expected] : lists) {
        remote->Set("rate_us_impression", text);
        EXPECT_EQ(logic->GetConfigFromNative(*defaults)->Impressions, expected) << text;
    }
    for (auto [value, isOn] : {std::pair(0, false), {-1, false}, {2, true}}) {
        remote->Set("rate_us_enabled", value);
        EXPECT_EQ(logic->GetConfigFromNative(*defaults)->IsEnabled, isOn) << value;
    }
    remote->Set("rate_us_actual_level_error", 0);
    remote->Set("rate_us_prev_level_error", 0);
    // A negative count still leaves two entries, and INT_MAX ends at 65'535 of them; both lists
    // must also come back from storage after Start. The error limits of 0 let levels without
    // failures pass.
    for (auto [levels, entries] : {std::pair(-5, 2u), {INT_MAX, 65'535u}}) {
        remote->Set("rate_us_prev_level_counted", levels);
        Win(3);
        EXPECT_TRUE(IsDue());
        Start();
        EXPECT_EQ(record->Data()->RateLevelFail.size(), entries);
    }
}

TEST_F(RateUsLogicTest, RecentTroubleHoldsThePromptBackAndIsNamed) {
    defaults->PrevLevelCounted = 2;
    Win(2, 1);
    Win(1, 2);
    // The newest level comes first: 0 failures in the one just begun, 2 in the one just won, then
    // 1 and 1.
    EXPECT_EQ(record->Data()->RateLevelFail, (std::vector{0, 2, 1, 1}));
    EXPECT_TRUE(IsDue());  // no limits are set

    defaults->ActualLevelError = 0;
    defaults->PrevLevelError = 1;
    defaults->DaysAfterCrash = defaults->DaysAfterAnr = defaults->DaysAfterRate = 3;
    device->SinceCrash = TimeSpan::FromDays(2);
    device->SinceAnr = TimeSpan::FromDays(3.1);
    // Starts the wait of DaysAfterRate but leaves the plan alone: at the end, with 6 wins, the
    // prompt planned for win 3 is still due.
    logic->RegisterEvent(ShowingRateUsWithoutModule);
    player.Skip(60);
    EXPECT_FALSE(IsDue());
    // The crash is 2 days old and 3 are required, while 3.1 days since the other trouble are
    // enough, so that one is not named. The level just begun has no failures, so level_failed
    // comes from the 2 of the level just won.
    EXPECT_EQ(logic->LastFailedReasons(), (std::vector{crash, days_after_rate, level_failed, previous_level_failed}));

    // Three clean wins push 2, 1 and 1 out of the four entries.
    Win(3);
    device->SinceCrash = {};
    player.Skip(3 * 24 * 3600);
    EXPECT_TRUE(IsDue());
}

TEST_F(RateUsLogicTest, ANoHoldsUntilItIsClearedAndAYesOnlyWhileOnline) {
    EXPECT_FALSE(logic->NeedShowRateUs().Result);
    Win(3);
    EXPECT_FALSE(logic->NeedShowRateUs().Result);
    // An event drops the kept refusal as well; the win before it did not.
    logic->RegisterEvent(InterShown);
    EXPECT_TRUE(logic->NeedShowRateUs().Result);
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    EXPECT_FALSE(logic->NeedShowRateUs().Result);
    EXPECT_THROW(logic->RegisterEvent(static_cast<RateEventType>(9)), std::out_of_range);
}

TEST_F(RateUsLogicTest, AnInterstitialSkipsTheFirstPromptOnlyIfAnotherFollows) {
    defaults->InterSync = true;
    Win(3);
    EXPECT_FALSE(logic->TryDeferForInterstitial(*defaults));
    logic->RegisterEvent(InterShown);
    defaults->Impressions = {3};
    // With no later entry in the plan, skipping this prompt would lose the only one.
    EXPECT_FALSE(logic->TryDeferForInterstitial(*defaults));
    defaults->Impressions = {3, 10};
    EXPECT_TRUE(logic->TryDeferForInterstitial(*defaults));
    EXPECT_EQ(logic->LastFailedReasons(), std::vector{inter_shown});
    EXPECT_EQ(PromptsUpTo(12), (std::vector{10}));
    EXPECT_FALSE(logic->TryDeferForInterstitial(*defaults));
}

TEST_F(RateUsLogicTest, TakesOverOldPreferencesOnceAndNeverForgetsARating) {
    record->Delete();
    preferences.SetValue("rate_showing_count", 8);
    preferences.SetValue("rate_actual_level_fail_array", R"({"Array":[1,2,3]})");
    preferences.SetValue("rate_last_show_Index", "no number");
    preferences.SetValue("rate_already_rated", 1);
    Start();
    // The old count is one ahead of the new one: 8 becomes 7. The unreadable index beside it must
    // not stop the takeover.
    EXPECT_EQ(logic->SuccessCounter(), 7);
    EXPECT_EQ(record->Data()->RateLevelFail, (std::vector{1, 2, 3}));
    EXPECT_FALSE(preferences.HasKey("rate_showing_count"));

    // The old keys are gone by now, so the counter starts at 0 instead of 7 again. The rating
    // survives, so it cannot live in the record alone.
    record->Delete();
    Start();
    EXPECT_EQ(logic->SuccessCounter(), 0);
    EXPECT_TRUE(logic->AlreadyRated());

    // Replaces the whole progress, including the rating, which would otherwise block the prompt.
    // Index 1 points at the plan's second entry, 10, and the counter has reached it.
    logic->MigrateFromCustomRate({.SuccessCounter = 10, .ActualImpressionIndex = 1});
    Start();
    EXPECT_TRUE(IsDue());
}

TEST(RateUsDataTest, HasItsKnownSizeAndOrder) {
    storage::Bytes bytes;
    ASSERT_TRUE(RateUsSerializerFacade().TrySerialize(RateUsData{.SuccessCounter = 7, .IsAlreadyRated = true}, bytes));
    constexpr size_t Marker = 1 + 18 + 19;  // after the version, the header and the class's description
    // Stops the test before the slice below could run past the end of the bytes.
    ASSERT_GT(bytes.size(), Marker + 22);
    // After a leading 1 comes the counter 7 as four bytes, lowest first, then the flag as one
    // byte.
    EXPECT_EQ(storage::Bytes(bytes.begin() + Marker, bytes.begin() + Marker + 6), (storage::Bytes{1, 7, 0, 0, 0, 1}));
}

}  // namespace
}  // namespace vellicor::engagement::rate_us
