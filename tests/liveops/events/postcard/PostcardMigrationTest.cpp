/*
 * Writes live-event progress in its older form into the game's preferences, restarts the game, and
 * checks what the postcard ledger, the running event and the sent reports hold afterwards.
 * Update() stores the records and then restarts, because they are taken over during a start, so a
 * test has to change Old before it calls Update(). Sent is built from Game and must stay declared
 * after it.
 */
#include "desktop/Launch.h"
#include "liveops/adapters/LiveOpsProgressCollection.h"
#include "liveops/events/postcard/LegacyPostcardMapPackageMigration.h"
#include "tests/liveops/events/postcard/PostcardTest.h"

namespace vellicor::postcard {
namespace {

using engagement::LiveOpsEventState;
using testing::ElementsAre, testing::IsEmpty;
using List = events::EventLedger::List;

// A player comes from a version that had only the older live events, in which the calendar's event was running.
class PostcardMigrationTest : public testing::Test, protected PostcardsOfGame {
protected:
    static constexpr int RunningId = 20538107;

    // The long dates are decimal digits in the order year, month, day, hour, minute, second:
    // 20260402120000 is 2 April 2026, 12:00, the finish date that the first test expects back.
    engagement::LiveOpsEventProgress Old{.EventId = std::to_string(RunningId),
                                         .State = LiveOpsEventState::Started,
                                         .EventStage = 1,
                                         .StartTimeLong = 20260326120000,
                                         .FinishTimeLong = 20260402120000,
                                         .CustomValues = {{"SegmentChosen", ""}},
                                         .Segment = 2};

    void Update() {
        using enum engagement::LiveOpsLevelState;
        Game.WaitUntil("the services", desktop::HaveServicesStarted);
        IDataProvider& preferences = *ProjectContext::GetInstance<IDataProvider>();
        liveops::LiveOpsProgressCollection records(&preferences);
        engagement::LiveOpsPostcardLevelsProgress levels;
        // The first number is the stage. Both entries of stage 1 have 0 and 0 after it, so their
        // cells can only be told apart by level id: "504" turns up as the begun second cell and
        // "506" as the completed fourth.
        levels.Levels = {{0, 0, 0, Complete, 1, "524"}, {1, 0, 0, Played, 0.5f, "504"}, {1, 0, 0, Complete, 1, "506"}};
        records.SetProgress(RunningId, Old);
        records.SetProgress(RunningId, levels);
        preferences.SetValue(engagement::LiveOpsController::CommonProgressKey,
                             engagement::LiveOpsCommonProgress{
                                 RunningId,
                                 {{5, 20250101000000, LiveOpsEventState::Won}, {6, 0, LiveOpsEventState::Missed}},
                                 {engagement::LiveOpsEventType::postcard}});
        Game.GetScenario().Configuration["events_postcard_enabled"] = 1;
        // This lies between Old's start and finish, so the event is still running when the restart
        // takes it over.
        Game.SetDate({2026, 3, 27, 10});
        Restart();
    }
    void Restart() {
        Game.Restart();
        Game.WaitUntil("the services", desktop::HaveServicesStarted);
    }
    events::Words Reports(const std::string& prefix, const events::Words& parameters) {
        return events::TakeReportValues(Sent, "postcard", prefix, parameters);
    }

    tests::GamePlayer Game{{.Scenario = "five-pictures", .Scale = 0.25f}};
    tests::SentEvents Sent{Game};
};

TEST_F(PostcardMigrationTest, TheRunningEventGoesOnAndIsTakenOverOnce) {
    Update();
    AwaitLaunch(Game);
    EXPECT_THAT(Reports("lo_migrated", {"uid", "state", "level_num", "stage", "segment_id"}),
                ElementsAre("20538107 Active 1 1 2", "5 Finished", "6 Finished"));
    EXPECT_EQ(Standing(), "stage 1: .~.x 0 keys");
    EXPECT_EQ(FromUnixTimestamp(Launched()->FinishDate()), DateTime(2026, 4, 2, 12));
    EXPECT_TRUE(Type().HasCommonFlag(PostcardCommonFlags::TutorialShown));
    // The old states live on as finish reasons: Won of event 5 becomes Complete, Missed of event 6
    // becomes Timeout.
    EXPECT_EQ(Type().Ledger().Find(List::Finished, 5)->FinishReason, events::FinishReason::Complete);
    EXPECT_EQ(Type().Ledger().Find(List::Finished, 6)->FinishReason, events::FinishReason::Timeout);

    Launched()->Progress().LevelCompleted({.LevelId = "510"});
    // A second takeover at this start would send lo_migrated again and could undo the cell
    // completed just now.
    Restart();
    AwaitLaunch(Game);
    EXPECT_EQ(Standing(), "stage 1: x~.x 0 keys");
    EXPECT_THAT(Reports("lo_migrated", {}), IsEmpty());
}

TEST_F(PostcardMigrationTest, AFailureIsReportedAndTheNextStartTriesAgain) {
    // The id is not a whole number. The record is still stored under RunningId; only its own
    // EventId field differs.
    Old.EventId = "12b";
    Update();
    EXPECT_THAT(Reports("game_handled_exception", {"source", "object"}), ElementsAre("migration finished events"));

    Old.EventId = "12";
    // The duration is unsigned, so subtracting the start from this earlier finish would wrap round
    // to a huge value instead of giving 0.
    Old.FinishTimeLong = 20260101000000;
    Game.GetScenario().Answers["Online"] = false;
    Update();
    const auto meta = Type().Ledger().FindAnywhere(12);
    ASSERT_TRUE(meta);
    EXPECT_EQ(meta->Duration, 0u) << "its finish lay before its start";

    // Drops what was sent so far, so that the check below sees just the report of the direct call.
    Sent.Take();
    // The exception must not leave DoMigration: its text arrives as the report's message.
    LegacyPostcardMapPackageMigration::DoMigration(Type(), {}, [] { throw std::runtime_error("refused"); });
    EXPECT_THAT(Reports("game_handled_exception", {"source", "object", "message"}),
                ElementsAre("migration apply refused"));
}

}  // namespace
}  // namespace vellicor::postcard
