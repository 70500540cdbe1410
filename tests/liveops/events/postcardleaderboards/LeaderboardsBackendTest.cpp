#include "net/http/ENetwork.h"
#include "tests/liveops/events/postcardleaderboards/LeaderboardsTest.h"
#include "tests/support/Kill.h"

namespace vellicor::postcardleaderboards {
namespace {

using services::Reply;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct LeaderboardsBackendTest : LeaderboardsTest {
    // In seconds, the unit of Pass and of the finish stamps in the saved results.
    static constexpr double Day = 24 * 3600;

    static bool IsOnMaintenance() { return Type().MaintenanceController().IsOnMaintenance(); }
    static size_t SavedCount() { return Type().CommonData().RequestsForSend.size(); }

    // Asks for the first stage. The answers arrive as "+" and "-".
    std::shared_ptr<std::string> Ask() {
        // The callback holds its own share of the string, as the answer comes after Ask has
        // returned. Appending keeps the whole history: "-+" is a failure that was followed by a
        // success.
        const auto answers = std::make_shared<std::string>();
        Boards().RequestTournamentInfo(0, RequestReason::click, [answers](bool is) { *answers += is ? '+' : '-'; });
        return answers;
    }
    std::string AskAndWait() {
        const auto answers = Ask();
        Settle();
        return *answers;
    }
    // In the offline test this return is enough to get a waiting result sent, without a restart.
    void ComeBackToTheGame() {
        Game.SetFocus(false);
        Settle();
        Game.SetFocus(true);
        Settle();
    }
};

TEST_F(LeaderboardsBackendTest, EachLevelIsReportedAndTheFinishPutsAMedalOnTheAward) {
    const LeaderboardData first = Boards().GetLeaderboardData(0);
    EXPECT_FALSE(first.IsFake());
    EXPECT_EQ(first.SeenPlayerRank, 19);
    EXPECT_THAT(Reports("lo_calibration_finish", {"team_id", "stage"}), ElementsAre("1 0"));
    // Read again after the restart below, where 12 instead of the 19 from the start shows that the
    // seen rank was stored.
    Boards().UpdateSeenRank(0, 12, 1);
    // Taken before the win, because the request has to carry the state that the race held when it
    // was sent.
    const std::string token = Boards().FindLeaderboard(0)->JexoState;

    Win(1);
    EXPECT_THAT(TakeResults(), ElementsAre("0: 1"));
    const auto app = Type().InitializationData().AppController;
    EXPECT_EQ(LastRequest.Path, fmt::format("/v1/{}/{}/{}/0", app->Qorv(), app->Zolm(), Shipped.Id()));
    EXPECT_EQ(LastRequest.Headers.Get("x-jexo-state"), token);
    EXPECT_NEAR(LastRequest.Record<StageResult>()->Time, DateTime::UtcNow().UnixSeconds(), 70) << "the last reply's";
    EXPECT_FALSE(Boards().WaitingForUpdate());

    // Now 1 + 3 = 4 levels are won, which completes stage 0, and stage 1 reports itself with 0. A
    // superset is enough, as results of the levels in between may have been sent too.
    Win(3);
    EXPECT_THAT(TakeResults(), testing::IsSupersetOf({"0: 4 done", "1: 0"}));
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1"));
    EXPECT_EQ(SavedCount(), 0u);
    // A later answer about a finished stage must not pay again: a day and one more request on, the
    // claims still hold one line for the hint and one for the medal.
    Pass(Day);
    EXPECT_EQ(AskAndWait(), "+");
    const std::string award = fmt::format("award:{}", Launched()->Awards().Id(0));
    EXPECT_THAT(Reports("lo_reward_claim", {"message", "place"}),
                ElementsAre(award + ",Hints:1 0", award + ",crown:Gold,rank:1 1"));

    // Emptied so that the check after the restart shows only new requests; the finished stage 0
    // must not be among them.
    TakeResults();
    Restart();
    EXPECT_THAT(TakeResults(), ElementsAre("1: 0"));
    EXPECT_EQ(Launched()->Progress().GetClaimedMedal(0), PlaceAndMedal(1, MedalSubType::Gold));
    EXPECT_EQ(Boards().GetLeaderboardData(0).SeenPlayerRank, 12);
    EXPECT_THAT(Reports("lo_calibration_finish", {"stage"}), IsEmpty());
}

TEST_F(LeaderboardsBackendTest, OfflineTheEventPlaysOnAndItsResultIsSentOnceLater) {
    Game.Take({R"(answers={"Online": false})", "server=*:down"});
    Restart();
    // Four wins finish stage 0 and the fifth begins stage 1. The award of stage 0 therefore comes
    // without a medal, and the made-up board of stage 1 gives the player a score of 1.
    Win(5);
    EXPECT_THAT(Shelf(), ElementsAre("0"));
    EXPECT_TRUE(Boards().WaitingForUpdate());
    EXPECT_FALSE(IsOnMaintenance());
    EXPECT_TRUE(Boards().GetLeaderboardData(1).IsFake());
    EXPECT_EQ(Boards().GetLeaderboardData(1).Player()->Score, 1u);
    // Still offline, so the unsent result has to survive in the stored files.
    Restart();

    Game.Take({R"(answers={"Online": true})", "server=*:none"});
    ComeBackToTheGame();
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1"));
    // The quarter of an hour, another return and a restart give the finish several chances to go
    // out again, and Times(1) then proves that it didn't.
    for (int minute = 0; minute < 15; ++minute) Pass(60);
    ComeBackToTheGame();
    Restart();
    EXPECT_THAT(TakeResults(), testing::AllOf(Contains("0: 4 done").Times(1), Contains("1: 1")));
}

TEST_F(LeaderboardsBackendTest, InMaintenanceTheLastKnownBoardDecidesTheMedal) {
    AnswerWith(Reply::Record(StageResponse{.Leaderboard = {.Place = 3, .Scores = {{"Al", 4}, {"Bo", 3}, {"Me", 0}}}}));
    AskAndWait();
    AnswerWith(Reply::Error(503, "back soon"));
    // The last board had Al at 4 and Bo at 3. The four wins that follow take the player past Bo
    // but leave him behind Al's equal score, hence place 2 and silver.
    Win(3);
    auto& maintenance = Type().MaintenanceController();
    EXPECT_TRUE(maintenance.ShouldShowPopupFromEventScreen());
    EXPECT_FALSE(maintenance.ShouldShowPopupFromMainScreen(*Launched()));
    Win(1);
    EXPECT_TRUE(maintenance.ShouldShowPopupFromMainScreen(*Launched())) << "the new stage has no board";
    EXPECT_THAT(Shelf(), ElementsAre("0 200 2"));
    EXPECT_EQ(Launched()->Progress().GetClaimedMedal(0), PlaceAndMedal(2, MedalSubType::Silver));
    // The medal from the stored board doesn't settle the result itself, which stays saved until
    // after the restart.
    EXPECT_EQ(SavedCount(), 1u);

    Restart();
    EXPECT_EQ(SavedCount(), 0u);
    EXPECT_FALSE(IsOnMaintenance());
}

TEST_F(LeaderboardsBackendTest, MaintenanceEndsWhenARepeatGetsThroughEvenIfTheBoardIsTheSame) {
    Game.Take({"server=leaderboards:error"});
    const auto answers = Ask();
    Settle();
    EXPECT_TRUE(IsOnMaintenance());
    Game.Take({"server=leaderboards:none"});
    // Long enough for the failed request to be repeated. The same caller is then told a second
    // time, without having asked again.
    Game.Seconds(62);
    EXPECT_FALSE(IsOnMaintenance());
    EXPECT_EQ(*answers, "-+");
}

TEST_F(LeaderboardsBackendTest, AnAnswerWithoutAUsableBoardChangesNothingThatIsStored) {
    // The award id is the right one, so the place and the number of rows alone decide: a usable
    // place lies between 1 and the number of rows.
    const auto boardWithPlace = [](uint32_t place, size_t rows) {
        StageResponse response{Launched()->Awards().Id(0), {}, {.Place = place, .Medal = MedalSubType::Gold}};
        response.Leaderboard.Scores.resize(rows, {"Al", 1});
        return Reply::Record(response);
    };
    // The cases share one game and run in this order, so each starts from the state that the one
    // before has left. A "+" doesn't promise a usable board, as even garbage is told that way.
    const struct {
        const char* Name;
        Reply Answer;
        const char* Told;
        bool IsOnMaintenance, IsWaiting;
    } cases[] = {{"server error", Reply::Error(503, ""), "-", true, true},
                 {"garbage", {.Body = "\1garbage"}, "+", true, true},
                 {"no body", {}, "+", true, true},
                 {"no rows", boardWithPlace(1, 0), "+", true, true},
                 {"place 0", boardWithPlace(0, 3), "+", true, true},
                 {"place past the rows", boardWithPlace(4, 3), "+", true, true},
                 {"not modified", {.Status = 304}, "+", true, false},
                 {"not found", Reply::NotFound(), "--", false, true}};
    // Compared as bytes, so that a change in any stored field would show.
    const storage::Bytes stored = storage::JexoSerializer::Serialize(Boards().FindLeaderboard(0)->LeaderboardResponse);
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        AnswerWith(each.Answer);
        Boards().DoCurrentStageRequest();
        EXPECT_EQ(AskAndWait(), each.Told);
        EXPECT_EQ(IsOnMaintenance(), each.IsOnMaintenance);
        EXPECT_EQ(Boards().WaitingForUpdate(), each.IsWaiting);
        EXPECT_EQ(storage::JexoSerializer::Serialize(Boards().FindLeaderboard(0)->LeaderboardResponse), stored);
    }
    EXPECT_THAT(Shelf(), IsEmpty());
}

TEST_F(LeaderboardsBackendTest, ANewerRequestAnswersTheCallersOfTheOneThatItReplaces) {
    // Nothing settles between the two calls, so the second request meets the first one still under
    // way.
    const auto first = Ask();
    EXPECT_EQ(AskAndWait(), "+");
    EXPECT_EQ(*first, "+");
}

// The place that a replaced request leaves in a full network goes to one that fails at once, and whose caller asks again.
TEST_F(LeaderboardsBackendTest, ARequestMayBeReplacedWhileOthersComeAndGo) {
    Game.Take({"server=leaderboards:silent"});
    const auto replaced = Ask();
    // The loop fills this network with requests that get no answer and so keep their places, which
    // leaves the request for stage 1 waiting for one.
    net::ENetwork& network = *Type().InitializationData().Network;
    while (network.IsCanAddNewRequest()) network.Get({.Url = "http://leaderboards.localhost/"});
    std::string answers;
    // Asks for stage 2 from inside its own answer, so the set of requests changes while another is
    // being replaced. The test for an empty string lets only the first answer do this, or each
    // failure could start a further request.
    Boards().RequestTournamentInfo(1, RequestReason::click, [&](bool) {
        if (answers.empty()) Boards().RequestTournamentInfo(2, RequestReason::click);
        answers += '-';
    });
    Game.Take({R"(answers={"Online": false})"});
    const auto latest = Ask();
    EXPECT_EQ(answers, "-");
    Game.Take({"server=leaderboards:none", R"(answers={"Online": true})", "wait=62"});
    // Only the last answer counts, since failures may have been told before a repeat got through.
    EXPECT_EQ(replaced->back(), '+');
    EXPECT_EQ(latest->back(), '+');
}

TEST_F(LeaderboardsBackendTest, TheBoardIsPolledWhenTheServerSaysFromItsSecondAnswerOn) {
    Pass(3600);
    EXPECT_THAT(TakeResults(), IsEmpty());
    AskAndWait();
    TakeResults();
    // The poll is due after 300 seconds: 290 pass in silence, and the 10 below bring it.
    Pass(290);
    EXPECT_THAT(TakeResults(), IsEmpty());
    AnswerWith({.Status = 304, .Headers = {{"x-jexo-update-time", "1000"}}});
    Pass(10);
    EXPECT_THAT(TakeResults(), ElementsAre("0: 0"));
    // 4.9 hours stay below the five, and 4.9 + 2.2 = 7.1 go past the seven, so exactly one poll
    // falls into the second step wherever in the span it lies.
    Pass(4.9 * 3600);
    EXPECT_THAT(TakeResults(), IsEmpty()) << "a time in the past stands for five to seven hours";
    Pass(2.2 * 3600);
    EXPECT_THAT(TakeResults(), ElementsAre("0: 0"));
}

TEST_F(LeaderboardsBackendTest, AnEventThatTheServerDoesNotPublishEndsAtOnce) {
    AnswerWith(Reply::Error(406, ""));
    // Held here because the controller's list no longer has the event once the answer is in.
    const auto event = Launched();
    AskAndWait();
    EXPECT_TRUE(event->HasFlag(events::EventFlag::Terminated));
    EXPECT_THAT(Type().Events(), IsEmpty());
    EXPECT_THAT(Type().Ledger().Items(events::EventLedger::List::Finished), testing::SizeIs(1));
}

TEST_F(LeaderboardsBackendTest, AResultOutlivesItsEventForTwoDays) {
    AnswerWith(Reply::NotFound());
    Win(8);
    const uint32_t finish = Launched()->FinishDate();
    Launched()->Lifecycle().Retire();
    ASSERT_EQ(SavedCount(), 2u);
    // The game comes back one day after the finish. The first result is then a day old and still
    // earns its medal; this one counts as three days old and is dropped.
    Type().CommonData().RequestsForSend[1].EventFinishTimeStamp -= 2 * Day;
    Type().Ledger().SaveCommon();

    Game.Stop();
    Game.SetDate(FromUnixTimestamp(finish).AddDays(1));
    Game.Start();
    Game.Seconds(3);
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1", "1"));
    EXPECT_EQ(SavedCount(), 0u);
}

TEST_F(LeaderboardsBackendTest, AKillAtAnySaveOfAFinishLosesNoMedal) {
    // Each round plays a stage of its own and moves the kill further on at every try: with 2 it
    // comes after save 2, then 4, then 6, until the finish gets through and the stage changes.
    for (int saves = 1; saves <= 3; ++saves) {
        SCOPED_TRACE(saves);
        const uint32_t stage = Launched()->Progress().CurrentStageIndex();
        Win(3);
        // The award's own saves come first, and leave the last level still to be won.
        for (int kill = saves; Launched()->Progress().CurrentStageIndex() == stage; kill += saves) {
            if (tests::KillAfterSaves(Game, kill, [&] { Win(1); })) AwaitLaunch();
        }
        EXPECT_THAT(Shelf(), Contains(fmt::format("{} 100 1", stage)));
        EXPECT_EQ(SavedCount(), 0u);
    }
}

}  // namespace
}  // namespace vellicor::postcardleaderboards
