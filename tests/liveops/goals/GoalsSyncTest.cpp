/*
 * Checks how a second copy of the player's progress is merged into the running module. A test
 * launches the module, usually takes its upload as a template, changes what another device would
 * have differently and hands it back; then it reads the goals, the segment or the place among the
 * secret levels. Launch has to come first, for it creates the module. A second Launch starts again
 * from storage and so tells whether the merged state was kept.
 */
#include "liveops/goals/rewards/TodaysGoalsRewardsDataController.h"
#include "tests/liveops/goals/GoalsTest.h"

namespace vellicor::goals {
namespace {

class GoalsSyncTest : public GoalsTest {
protected:
    TodaysGoalsSyncData Upload() const { return Module->PublicApi().GetTodaysGoalsData().value(); }
    void Receive(const TodaysGoalsSyncData& copy, bool needSyncLevelProgress = false) {
        Module->PublicApi().SyncData(copy, needSyncLevelProgress);
    }
};

TEST_F(GoalsSyncTest, OfTodaysCountsTheGreaterOnesStay) {
    Launch();
    Count("a", 1);
    Count("day14", 1);
    TodaysGoalsSyncData copy = Upload();
    EXPECT_EQ(copy.ActualFirstGoalProgress, 0.5f);
    // Goal by goal the greater count wins: a becomes max(1, 2) = 2, b becomes max(0, 3) = 3, and
    // day14, which the copy lacks, stays at 1.
    copy.Data.ActualModel.EventsData = {{"a", 2}, {"b", 3}};
    // Today's case comes last because it alone changes the module's counts, which carry over from
    // case to case.
    const std::pair<int, const char*> cases[] = {{-1, "a 1/2, b 0/4, day14 1/1"},
                                                 {+1, "a 1/2, b 0/4, day14 1/1"},
                                                 {0, "a 2/2, b 3/4, day14 1/1"}};
    for (const auto& [daysAhead, goals] : cases) {
        copy.ActualSegmentControllerTasks.Date = copy.Data.ActualDate =
            ToUnixTimestamp(DateTime::Today().AddDays(daysAhead));
        Receive(copy);
        EXPECT_EQ(Goals(), goals) << daysAhead;
    }
}

// Where a device couldn't offer a goal it has another, and its player may be in another segment.
TEST_F(GoalsSyncTest, TheDeviceThatHasReachedMoreOfTodaysGoalsKeepsThem) {
    struct {
        int Segment;
        std::vector<std::string> Tasks;
        const char* Merged;
    } cases[] = {{0, {"a", "b", "day13"}, "a 2/2, b 1/4, day14 1/1"},
                 {2, {"a", "b", "day14"}, "a 2/2, b 1/4, day14 1/1"},
                 {0, {"a", "day13", "day14"}, "a 2/2, day13 1/1, day14 1/1"}};
    Launch();
    Count("a", 2);
    Count("day14", 1);
    // With the greater counts of both sides, the first copy reaches two goals (a 2/2, day13 1/1),
    // a tie, so the module's list stays. In segment 2 the target of a is 6, so the second copy
    // reaches day14 alone. The third reaches all three of its goals and is taken.
    for (const auto& [segment, tasks, merged] : cases) {
        TodaysGoalsSyncData copy = Upload();
        copy.Data.ActualSegmentIndex = segment;
        copy.Data.ActualModel.EventsData = {{"b", 1}, {"day13", 1}};
        copy.ActualSegmentControllerTasks.Tasks.clear();
        for (const std::string& id : tasks) copy.ActualSegmentControllerTasks.Tasks.push_back({.Id = id});
        Receive(copy);
        EXPECT_EQ(Goals(), merged);
        Launch();
        EXPECT_EQ(Goals(), merged);
    }
}

TEST_F(GoalsSyncTest, TheHigherSegmentWinsIfTheBalanceHasIt) {
    Launch();
    TodaysGoalsSyncData copy = Upload();
    // Each case starts from the segment that the one before it left. The balance has the segments
    // 0 to 3, so 99 leads to the default segment 0 and not back to 2.
    for (const auto& [remote, merged] : {std::pair{2, 2}, {1, 2}, {99, 0}}) {
        copy.Data.ActualSegmentIndex = remote;
        Receive(copy);
        EXPECT_EQ(Module->PublicApi().ActualSegmentIndex(), merged);
        EXPECT_EQ(Ui().Data()->Goals[0]->Goal, 2 * (merged + 1));
    }
}

TEST_F(GoalsSyncTest, TheFurtherPlaceAmongTheSecretLevelsWins) {
    using Place = TodaysGoalsLevelsProviderData;
    const Place started{1, 0, 0.2f, false, true}, further{1, 0, 0.8f, false, true}, completed{1, 0, 1, true, true};
    const Place looped{.ActualLevelIndex = 0, .SavedMaxSequence = 2, .WasLooped = true};
    struct {
        Place Local, Remote;
        bool NeedsProgress, IsTaken;
    } cases[] = {{{1, 1}, {2, 0}, false, true},     {{2, 0}, {1, 1}, false, false},   {{1, 0}, started, false, true},
                 {started, completed, false, true}, {started, further, false, false}, {started, further, true, true},
                 {completed, looped, false, false}, {looped, {2, 1}, false, false},   {{2, 1}, looped, false, true}};
    Launch();
    TodaysGoalsSyncData copy = Upload();
    for (const auto& [local, remote, needsProgress, isTaken] : cases) {
        Parts().LevelsProvider->SyncData(local);
        copy.LevelsProviderData = remote;
        // The 7 marks the remote record, so finding it afterwards proves that this record was
        // taken. It is set after the assignment above, which replaces the whole record.
        copy.LevelsProviderData->LevelSetupDate = 7;
        Receive(copy, needsProgress);
        EXPECT_EQ(Parts().LevelsProvider->Data().LevelSetupDate == 7, isTaken) << "case " << &local - &cases[0].Local;
    }
}

TEST_F(GoalsSyncTest, ACopyThatComesEarlyWaitsAndThenFetchesItsPackage) {
    Packages[3] = {"31", "32"};
    Packages[4] = {"41"};
    Rewards = {"1:0:0:pearl:1:0", "2:0:0:pearl:1:0"};  // with these the module is ready before its levels are
    TodaysGoalsSyncData copy{{}, TodaysGoalsLevelsProviderData{3, 0}, TodaysGoalsRewardsProviderData{1}};
    Launch([&] { Server().Fail("goals", Fault::Down); });
    EXPECT_FALSE(Module->PublicApi().GetTodaysGoalsData()) << "an empty upload would destroy the cloud's copy";
    // There is no balance yet to merge with, so the copy is kept, and from now on it is what an
    // upload contains.
    Receive(copy);
    EXPECT_EQ(Upload().LevelsProviderData->ActualSequence, 3);

    Launch();
    EXPECT_EQ(TakeEvents("tdg_sync").size(), 1u);
    EXPECT_EQ(Parts().RewardsDataController->Data().ActualRewardIndex, 1);
    EXPECT_EQ(PlaySecretLevel(), "level 32");
    // The copy was used up by the launch before, so it must not be merged a second time.
    Launch();
    EXPECT_EQ(TakeEvents("tdg_sync").size(), 0u);
}

TEST_F(GoalsSyncTest, AMigrationTakesEvenAPoorerRecord) {
    Launch();
    const TodaysGoalsSyncData fresh = Upload();
    PlaySecretLevel();
    // SyncData would keep the greater counts; this call replaces them, and the place among the
    // secret levels goes back too.
    Module->PublicApi().SetTodaysGoalsDataForMigration(fresh);
    EXPECT_EQ(Goals(), "a 0/2, b 0/4, day14 0/1");
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

}  // namespace
}  // namespace vellicor::goals
