/*
 * Plays the goals over several days against a fake host and server and checks what the player gets
 * for them: a secret level from a package, or items credited by the host. The usual order is to
 * set up Rewards, Packages or ServerSettings, call Launch, reach the goals, and then tap play or
 * ask for the reward. A second Launch stands for a restart of the game, so whatever must survive
 * one has to come back from stored state. The clock moves when a test moves it.
 */
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsFacade.h"
#include "tests/liveops/goals/GoalsTest.h"

namespace vellicor::goals {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class GoalsSecretLevelTest : public GoalsTest {
protected:
    // Returns the ids of the levels, from tomorrow on.
    std::string PlayDays(int days, bool restartsDaily = false) {
        // Each day moves the clock before playing, so the day on which the test was launched stays
        // untouched. With restartsDaily the level must be found again from stored state; without
        // it the running game has to notice the new day.
        std::string ids;
        for (int day = 0; day < days; ++day) {
            NextDay();
            if (restartsDaily) Launch();
            // "level 11" cut at 6 gives "11", and cut at 5 gives " 11", so the ids come out
            // separated by single spaces.
            ids += PlaySecretLevel().substr(day == 0 ? 6 : 5);
        }
        return ids;
    }
};

TEST_F(GoalsSecretLevelTest, TheLevelOfTheDayStaysUntilItIsCompleted) {
    ServerSettings.Content = {{"tdg_start_time", "8"}, {"tdg_allotted_time", "18"}};
    Launch();
    ReachGoals();
    EXPECT_EQ(TapPlay(), "level 11");
    // 57599 seconds is one second less than 16 hours, the time from 8 o'clock to midnight. The 18
    // hours allotted would run two hours past it.
    EXPECT_THAT(Events("tdg_secret_level_start"),
                ElementsAre(R"({"level_id":"11","difficulty":"default","allotted_time":57599,"segment":1})"));
    Host->LevelProgressChanged("11", 0.4f);

    // The restart comes between progress and completion: the same level must be offered again with
    // its 0.4 intact.
    Launch();
    EXPECT_EQ(TapPlay(), "level 11");
    EXPECT_EQ(Ui().GetProgressForToday(), 0.4f);
    Host->LevelCompleted("11", 75, "default");
    EXPECT_THAT(Events("tdg_secret_level_finish"), ElementsAre(HasSubstr(R"("time_1s":75,"segment":1})")));
    EXPECT_EQ(WidgetState(), State::Completed);

    MoveClockTo({2026, 3, 20, 10});
    EXPECT_EQ(Ui().GetProgressForToday(), 0);
    EXPECT_EQ(PlaySecretLevel(), "level 12") << "days without play use no level up";
    Launch();
    EXPECT_EQ(WidgetState(), State::Completed) << "also with the last level of a package";
}

TEST_F(GoalsSecretLevelTest, ALevelCompletedAfterMidnightDoesNotUseUpTheNewDay) {
    Launch();
    ReachGoals();
    EXPECT_EQ(TapPlay(), "level 11");
    // The level was started the day before and ends five minutes into the new day. The new day
    // still begins with its goals and hands out level 12.
    MoveClockTo({2026, 3, 15, 0, 5});
    Host->LevelCompleted("11", 600, "default");
    EXPECT_EQ(WidgetState(), State::Goals);
    EXPECT_EQ(PlaySecretLevel(), "level 12");
}

TEST_F(GoalsSecretLevelTest, PackagesFollowEachOtherInAGameThatStaysOpen) {
    Packages[3] = {"31"};
    Packages[4] = {"41", "42"};
    Launch();
    // After 42 the game that stays open goes back to 31, not to 11, and the cache then holds
    // packages 3 and 4 alone.
    EXPECT_EQ(PlayDays(8), "11 12 21 22 31 41 42 31");
    EXPECT_THAT(CachedFiles(), ElementsAre("balance", "levels/3", "levels/4"));
    EXPECT_THAT(TakeFailures(), IsEmpty());
}

TEST_F(GoalsSecretLevelTest, APlayerWhoHasPlayedThemAllBeginsANewPackageAtItsFirstLevel) {
    Launch();
    EXPECT_EQ(PlayDays(6, true), "11 12 21 22 11 12");
    Packages[3] = {"31", "32", "33"};
    Launch();
    // Level 12 was completed today, so the new package has to wait for the next day. It then comes
    // before 21, which would have been next in the old round.
    EXPECT_EQ(WidgetState(), State::Completed) << "today's reward has been had";
    EXPECT_EQ(PlayDays(3, true), "31 32 33");
}

TEST_F(GoalsSecretLevelTest, AnOnlyPackageIsPlayedRoundAndRound) {
    Packages = {{1, {"11", "12", "13"}}};
    Launch();
    EXPECT_EQ(PlayDays(7, true), "11 12 13 11 12 13 11");
}

TEST_F(GoalsSecretLevelTest, AWithdrawnPackageGivesWayToTheNextOne) {
    Launch();
    EXPECT_EQ(PlayDays(1), "11");
    Packages.erase(1);
    // Level 12 was still open in the withdrawn package. It is skipped, and play goes on with the
    // first level of package 2.
    EXPECT_EQ(PlayDays(2, true), "21 22");
}

TEST_F(GoalsSecretLevelTest, ADayIsNotUsedUpWhileItsPackageIsMissing) {
    Launch();
    EXPECT_EQ(PlayDays(2), "11 12");
    // With both levels of package 1 played, package 2 is due. Deleting it from the cache while the
    // server fails leaves nothing to open.
    Parts().CacheManager->DeletePackage(2);
    Server().Fail("cdn", Fault::Error);
    NextDay();
    ReachGoals();
    // Tapping twice shows that a failed attempt leaves the offer in place.
    for (int tap = 0; tap < 2; ++tap) EXPECT_EQ(TapPlay(), "popup tg_download_error");
    SetOnline(false);
    EXPECT_EQ(TapPlay(), "popup tg_no_internet");

    SetOnline(true);
    Server().Fail("cdn", Fault::None);
    // The answer to this tap is not checked; the level is expected from the next one.
    TapPlay();
    EXPECT_EQ(TapPlay(), "level 21");
    EXPECT_THAT(Host->LastPackId, testing::EndsWith("levels/2"));
}

// ---- Items ----

class GoalsItemsTest : public GoalsTest {
protected:
    std::string RewardId() const {
        const auto reward = Parts().RewardsFacade->GetInGameReward();
        return reward ? reward->Id : "none";
    }
};

TEST_F(GoalsItemsTest, ItemsAreCreditedOnceAndMultipliedForAnAdvert) {
    // An entry holds its order, a repeat flag and another flag, followed by groups of item, amount
    // and flag.
    Rewards = {"7:0:1:coins:50:1:hint:2:0", "8:0:0:coins:60:1"};
    Launch();
    ReachGoals();
    EXPECT_EQ(WidgetState(), State::Rewards);
    // The items are credited when the goals are reached, before the player asks for the reward.
    // The restart that follows must not credit them again.
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("credit 50 coins x1", "credit 2 hint x1"));

    Launch();
    ReachGoals();
    EXPECT_THAT(Host->TakeAsked(), IsEmpty());
    Ui().OnWindowRewardRequest();
    EXPECT_EQ(WidgetState(), State::Completed);
    EXPECT_THAT(Events("tdg_screen"), ElementsAre(R"({"screen":"tg_reward","placement":"gallery"})"));
    ASSERT_EQ(Host->RewardPopup->Rewards.size(), 2u);
    Host->RewardPopup->MultiplyRewardReceived({Host->RewardPopup->Rewards[0]});
    // This credit comes on top of the x1 paid earlier, and covers just the item that was handed
    // back, so the hint gets nothing more.
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("credit 50 coins x2"));
    EXPECT_THAT(Events("tdg_reward_get"),
                ElementsAre(R"({"tdgoal_order":7,"id_reward":"coins","amount":50,"multiply":2})"));
}

TEST_F(GoalsItemsTest, RewardsComeInOrderWhateverTheNumberOfStarts) {
    Rewards = {"0:0:0:coins:1:0", "1:0:0:coins:1:0", "2:1:0:coins:1:0", "3:0:0:coins:1:0"};
    Host->Multiplier = 0;
    Launch();
    std::string order;
    for (int day = 0; day < 7; ++day) {
        // The result is dropped on purpose: asking for the reward and then restarting must not
        // move the order on.
        RewardId();
        AppController->SessionStateChanged(platform::JexoSessionState::stopped);
        Launch();
        order += RewardId();
        ReachGoals();
        if (day != 2) Ui().OnWindowRewardRequest();  // on that day the player leaves after the first part
        NextDay();
    }
    // After 3 the row returns to 2, the entry whose repeat flag is set, and runs through 3 again.
    EXPECT_EQ(order, "0123232");
    // Seven credits in seven days include day 2, on which the reward was never requested.
    EXPECT_EQ(Host->TakeAsked().size(), 7u);
    EXPECT_FALSE(Host->RewardPopup);
}

TEST_F(GoalsItemsTest, AClockSetBackOverMidnightPaysNeitherDayAgain) {
    Rewards = {"1:1:0:coins:50:0"};
    Launch();
    // The times alternate between the 14th and the 15th. The repeatable entry could pay on any
    // visit, so a total of two shows that each date paid once.
    for (const DateTime& time : {DateTime(2026, 3, 14, 22), {2026, 3, 15, 1}, {2026, 3, 14, 23}, {2026, 3, 15, 2}}) {
        MoveClockTo(time);
        ReachGoals();
        if (WidgetState() == State::Rewards) Ui().OnWindowRewardRequest();
    }
    EXPECT_EQ(Host->TakeAsked().size(), 2u);
}

TEST_F(GoalsItemsTest, GoalsReachedBeforeTheyAreOfferedStillPayTheirFirstPart) {
    Rewards = {"1:0:0:coins:50:1"};
    ServerSettings.Content["tdg_min_levels"] = "101";
    Launch();
    ReachGoals();
    Host->CompletedLevels = 101;
    Ui().OnWindowRewardRequest();
    // Read once at the end, so the credit may come before or after the limit is met, but must come
    // exactly once.
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("credit 50 coins x1"));
}

TEST_F(GoalsItemsTest, AHostWithoutTheseItemsGivesTheSecretLevel) {
    Rewards = {"1:0:0:coins:50:1"};
    Host->KnownItems = {};
    Launch();
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

TEST_F(GoalsItemsTest, EntriesAreReadStrictly) {
    // The host must know "gem" for its case to get past the check that stops "pearl" and reach the
    // one for a page prefab.
    Host->KnownItems.insert("gem");
    Launch();
    const TodaysGoalsRewardsParser parser(Parts().Host, Parts().LevelsProvider);
    // "none" means that the entry could not be read; a text after the type means that it was read
    // but is not valid. A flag other than 0 or 1, an unreadable amount or a missing first group
    // voids the entry, while a leftover piece after a complete group is ignored.
    const std::pair<const char*, const char*> cases[] = {
        {"401", "Levels"},
        {"401:1", "Levels repeatable"},
        {"", "none"},
        {":1", "none"},
        {"401:2", "none"},
        {"1:0:0:coins:5", "none"},
        {"x:0:0:coins:5:0", "none"},
        {"1:0:0:coins:5:0:hint:many:0", "none"},
        {"1:1:0:coins:5:0:ignored", "InGameItems repeatable"},
        {"1:0:0:coins:0:0", "InGameItems Rewards list is null"},
        {"1:0:0:pearl:1:0", "InGameItems Rewards can't be shown"},
        {"1:0:0:coins:1:0:gem:1:0", "InGameItems Has no such page prefab for reward"},
    };
    for (const auto& [entry, expected] : cases) {
        std::string read = "none";
        if (const auto reward = parser.ParseReward(entry)) {
            read = EnumName(reward->RewardType()) + (reward->IsRepeatable ? " repeatable" : "");
            if (std::string fault; !reward->IsValid(fault)) read += " " + fault;
        }
        EXPECT_EQ(read, expected) << entry;
    }
}

}  // namespace
}  // namespace vellicor::goals
