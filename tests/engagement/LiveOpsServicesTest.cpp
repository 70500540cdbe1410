/*
 * Starts the whole game and checks its live services: modifiers, the gates of gradual conditions,
 * and the progress of old events kept in the preferences. Configuration and preferences are set
 * first and the game is restarted after, because the services are expected to take them up at a
 * start. The last test merges two progress records without a game.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engagement/gradual/GradualConditionsController.h"
#include "engagement/progress/LiveOpsController.h"
#include "game/modifiers/ModifiersWrapper.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::engagement {
namespace {

// The services of the live modules, as the whole game starts them.
struct LiveOpsServicesTest : testing::Test {
    tests::GamePlayer Player{{.Scale = 0.25f}};

    void SetUp() override { Player.WaitForScreen("game_screen"); }
    // The values are written through the provider of the running game, before the restart. With an
    // empty map this just restarts, which is enough after a change of the configuration.
    void RestartWith(const std::map<std::string, std::string>& preferences) {
        for (const auto& [key, json] : preferences) ProjectContext::GetInstance<IDataProvider>()->SetValue(key, json);
        Player.Restart();
        Player.WaitForScreen("game_screen");
    }
    // Looked up at each call, so that no test holds on to a controller from before a restart.
    static LiveOpsController& OldEvents() { return *ProjectContext::GetInstance<LiveOpsController>(); }
};

TEST_F(LiveOpsServicesTest, AsShippedNothingIsModifiedOrLockedButTheGatesCanBeSwitchedOn) {
    const auto& modifiers = ProjectContext::GetInstance<game::ModifiersWrapper>()->ModifierController();
    ASSERT_TRUE(modifiers);
    EXPECT_TRUE(modifiers->GetModifiers(JexoId(1)).empty());
    EXPECT_FALSE(ProjectContext::GetInstance<GradualConditionsController>()->IsControllerActive());

    // Switching the gates on must lock event 1 of sub-module 117 with the shipped configuration,
    // and reading that configuration must report no failure.
    Player.GetScenario().Configuration["gradual_conditions_enabled"] = 1;
    RestartWith({});
    Player.Seconds(1);
    EXPECT_FALSE(ProjectContext::GetInstance<GradualConditionsController>()->IsEventUnlockConditionsReached(117, 1));
    EXPECT_THAT(tests::SentEvents(Player).Take("game_handled_exception"), testing::IsEmpty());
}

TEST_F(LiveOpsServicesTest, TheProgressOfTheOldEventsIsReadFromThePreferences) {
    EXPECT_FALSE(OldEvents().GetPostcardMigrationData().TutorialComplete);
    const std::string levels = R"({"Levels":[{"Stage":2,"State":3,"Progress":0.5,"LevelId":"a"},{}]})";
    // The current event, 12, selects the records by the end of their keys. The levels are also
    // stored under 0, where the last loop must not find them.
    RestartWith({
        {"LiveOps.CommonProgress", R"({"CurrentEventId":12,"FinishedTutorials":[1],)"
                                   R"("FinishedEvents":[{"Id":9,"FinishedTimeLong":20240229120000,"State":40}]})"},
        {"LiveOpsPostcardLevelsProgressLiveOpsProgress_12", levels},
        {"LiveOpsPostcardLevelsProgressLiveOpsProgress_0", levels},
        {"LiveOpsEventProgressLiveOpsProgress_12",
         R"({"EventId":"12","State":20,"CustomValues":[{"Key":"SegmentChosen","Value":"1"}],)"
         R"("NotSyncableCustomValues":null,"NotVisitedRewards":[{"Id":4,"Type":204,"Data":2}]})"},
    });
    const PostcardMigrationData postcard = OldEvents().GetPostcardMigrationData();
    EXPECT_TRUE(postcard.TutorialComplete);
    EXPECT_EQ(postcard.FinishedEvents.at(0).State, LiveOpsEventState::Won);
    EXPECT_EQ(postcard.PostcardProgress.value().Levels.at(0).State, LiveOpsLevelState::Complete);
    // The second level was saved as an empty object, so its state is the default one.
    EXPECT_EQ(postcard.PostcardProgress.value().Levels.at(1).State, LiveOpsLevelState::Unlocked);
    EXPECT_EQ(postcard.EventProgress.value().GetCustomValue(LiveOpsEventProgress::SegmentChosen), "1");
    EXPECT_EQ(postcard.EventProgress.value().NotVisitedRewards.at(0).Type, LiveOpsRewardType::Custom4);
    const MapMigrationData map = OldEvents().GetMapMigrationData();
    EXPECT_FALSE(map.TutorialComplete || map.MapProgress || map.EventProgress);

    DateTime time;
    // The number spells out year, month, day, hour, minute and second: 20240229120000 is noon on
    // 29 February 2024. The same day in 2023 does not exist and is refused.
    EXPECT_TRUE(LiveOpsTimeManager::TryFromLiveopsLong(postcard.FinishedEvents[0].FinishedTimeLong, time));
    EXPECT_EQ(time, DateTime(2024, 2, 29, 12));
    for (int64_t invalid : {int64_t{0}, int64_t{20230229120000}, int64_t{-1}}) {
        EXPECT_FALSE(LiveOpsTimeManager::TryFromLiveopsLong(invalid, time));
        // A refused number sets the result to the current time. The comparison relies on the clock
        // standing still between the two calls.
        EXPECT_EQ(time, DateTime::Now());
    }

    // Event 0 and unreadable text both mean that there is no current event. The other preferences
    // are still there from before, so progress found here would come from a wrong key.
    for (const char* common : {R"({"CurrentEventId":0})", "{broken"}) {
        RestartWith({{"LiveOps.CommonProgress", common}});
        EXPECT_FALSE(OldEvents().GetPostcardMigrationData().PostcardProgress) << common;
    }
}

TEST(LiveOpsEventProgressTest, AMergeTakesWhatIsFurtherOn) {
    LiveOpsEventProgress mine{.State = LiveOpsEventState::Won,
                              .EventStage = 1,
                              .FinishTimeLong = 9,
                              .CustomValues = {{"a", "mine"}},
                              .CompletedOnBoardingSteps = {"x", "y"},
                              .Segment = 1};
    const LiveOpsEventProgress theirs{.State = LiveOpsEventState::Started,
                                      .EventStage = 2,
                                      .StartTimeLong = 5,
                                      .FinishTimeLong = 8,
                                      .CustomValues = {{"a", "theirs"}, {"b", "new"}},
                                      .NotVisitedRewards = {{.Id = 3}},
                                      .CompletedOnBoardingSteps = {"z"},
                                      .Segment = 2};
    // The record that is won does not need the one that has merely started, while an empty record
    // does. Merge can still be called directly and takes over single fields.
    EXPECT_FALSE(mine.IsNeedToMerge(&theirs));
    EXPECT_TRUE(LiveOpsEventProgress().IsNeedToMerge(&theirs));
    EXPECT_FALSE(mine.Merge(nullptr));

    EXPECT_TRUE(mine.Merge(&theirs));
    // Each field is decided separately: the state and finish time 9 stay, while stage 2, start
    // time 5 and segment 2 come from the other side.
    EXPECT_EQ(std::tie(mine.State, mine.EventStage, mine.StartTimeLong, mine.FinishTimeLong, mine.Segment),
              std::tuple(LiveOpsEventState::Won, 2, 5, 9, 2));
    EXPECT_EQ(mine.NotVisitedRewards.size(), 1u);
    // A key that both have keeps its own value, and a missing one is added. The finished steps are
    // not united: x and y stay two, without z.
    EXPECT_EQ(mine.GetCustomValue("a"), "mine");
    EXPECT_EQ(mine.GetCustomValue("b"), "new");
    EXPECT_EQ(mine.CompletedOnBoardingSteps.size(), 2u);
    // A second merge finds nothing new and says so, which lets a caller skip needless work.
    EXPECT_FALSE(mine.Merge(&theirs));
}

}  // namespace
}  // namespace vellicor::engagement
