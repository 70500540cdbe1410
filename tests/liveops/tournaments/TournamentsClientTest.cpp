/*
 * Drives the tournaments client against a fake server and checks what its requests carry and how
 * the held tournament follows the answers. A test boots the module, inspects the open request
 * through Asked, settles it with Answer, Reply or Fail, and looks at the next one. Booting again
 * restarts the module over the same storage, which shows what outlasts a restart. ServerNow is the
 * server's clock, and DeviceLead is how far the device's clock runs ahead of it, so code that
 * mixes up the two gives wrong times here.
 */
#include "liveops/tournaments/server/SavedExtraScoresProvider.h"
#include "liveops/tournaments/server/SavedGamesProvider.h"
#include "liveops/tournaments/server/TimeStampController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/server/TournamentsManagerData.h"
#include "liveops/tournaments/server/TournamentsRequestManager.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct TournamentsClientTest : TournamentsLogicTest {
    // Lets whole minutes pass until the client asks again. Returns -1 if it doesn't within seven hours.
    int MinutesUntilRepeat() {
        // The delay is in seconds. Stopping two seconds short of it shows that the request doesn't
        // come early; the three seconds after that end one second past the due moment.
        const auto delay = Module->TimeStampController->GetNextRequestDelay();
        Pass(delay - 2);
        EXPECT_THAT(Server->Open, IsEmpty());
        Pass(3);
        // The time that has passed is delay + 1, rounded down to minutes: a delay of 299 seconds
        // gives 300 / 60 = 5.
        if (!Server->Open.empty()) return static_cast<int>((delay + 1) / Minute);
        // A request that comes later than the delay promised gives 420, which is above 359, the
        // highest bound that the tests pass to MinutesFrom.
        Pass(7 * Hour);
        return Server->Open.empty() ? -1 : 7 * 60;
    }
    bool IsOnMaintenance() const { return Module->MaintenanceController->IsOnMaintenance(); }
    void ComeToTheForeground() { Host.AppController->AppStateChanged(platform::JexoAppState::foreground); }
};

// Both ends are included, so MinutesFrom(20, 20) accepts nothing but 20.
auto MinutesFrom(int least, int most) {
    return testing::AllOf(testing::Ge(least), testing::Le(most));
}

// ---- Requests ----

TEST_F(TournamentsClientTest, ARequestTellsOnlyWhatTheServerDoesNotKnow) {
    Game->Group = 4;
    Boot();
    EXPECT_EQ(Asked().Url, "http://tournaments.localhost/2.0");
    EXPECT_EQ(Asked().Options.TimeOut, 5);
    EXPECT_EQ(Asked().Header("X-Jexo-Zolm"), "ann");
    EXPECT_EQ(Asked().Header("X-Jexo-Action"), "session");
    EXPECT_EQ(Asked().Header("user-agent"), Asked().Header("X-Jexo-Qorv") + "/" + Asked().Header("X-Jexo-Version"));
    for (const char* name : {"X-Jexo-State", "X-Jexo-Tournament", "X-Jexo-Last-Error"})
        EXPECT_EQ(Asked().Header(name), "(none)") << name;
    EXPECT_EQ(std::pair(Asked().Body().TimeZone, Asked().Body().ScoreGroup), std::pair(5, 4));

    // The answer leaves the server knowing the time zone and the score group, so the 5 and the 4
    // of the first request give way to -100 in the second.
    Answer(Standings(20));
    Refresh();
    EXPECT_EQ(Asked().Header("X-Jexo-State"), "a");
    EXPECT_EQ(Asked().Header("X-Jexo-Tournament"), "a");
    EXPECT_EQ(std::pair(Asked().Body().TimeZone, Asked().Body().ScoreGroup), std::pair(-100, -100));
}

// The strict check of headers would refuse every later request.
TEST_F(TournamentsClientTest, WhatTheServerHasGarbledIsNotSentBack) {
    // The id given to Standings comes back in both the state and the tournament header, so a
    // single byte outside ASCII must keep both of them from being sent.
    BootInto(Standings(20, 3, "a\xff"));
    Refresh();
    for (const char* name : {"X-Jexo-State", "X-Jexo-Tournament"}) EXPECT_EQ(Asked().Header(name), "(none)") << name;
}

TEST_F(TournamentsClientTest, TheNextRequestReportsTheLastErrorInHarmlessLetters) {
    BootInto(Standings(20));
    // Settles the open request with the given outcome, sends another and reads the error that this
    // one reports. The new request stays open for the next call, which is why one Refresh has to
    // come before the first.
    const auto errorAfter = [&](const Action& outcome) {
        outcome();
        Refresh();
        return Asked().Header("X-Jexo-Last-Error");
    };
    Refresh();
    EXPECT_EQ(errorAfter([&] { Fail(503, "Service:\r\n down!\xFF"); }), "503,Service down");
    // A good answer wipes the error, so an old failure isn't reported twice.
    EXPECT_EQ(errorAfter([&] { Answer(Standings(20)); }), "(none)");
    EXPECT_EQ(errorAfter([&] { Fail(502); }), "502,Service down");
    // The text is cut to 256 characters before the dashes are dropped: 255 dashes and the a
    // survive the cut, then the a alone is left. Filtering first would have given ab.
    EXPECT_EQ(errorAfter([&] { Fail(400, std::string(255, '-') + "ab"); }), "400,a");
}

TEST_F(TournamentsClientTest, CallersWaitForWhicheverRequestIsOnItsWay) {
    BootInto(Standings(20));
    std::vector<bool> outcomes;
    const auto ask = [&] {
        Backend().RequestTournamentInfo(RequestReason::click, [&](bool ok) { outcomes.push_back(ok); });
    };
    // The game opens a request, and the caller after it joins that one instead of opening a
    // second.
    Win(3);
    ask();
    EXPECT_EQ(Server->Open.size(), 1u);
    Answer(Standings(23));
    // Nothing is on its way now, so this call sends a request of its own, and its failure reaches
    // the caller as false.
    ask();
    Fail(0);
    // A refusal comes while the request is still being sent, so the caller must hear false even
    // without a later reply.
    Server->IsRefusing = true;
    ask();
    EXPECT_THAT(outcomes, ElementsAre(true, false, false));

    Server->IsRefusing = false;
    Refresh();
    EXPECT_EQ(Server->Open.size(), 1u) << "a request that was refused at once blocks no later one";
}

// ---- Repeats and maintenance ----

TEST_F(TournamentsClientTest, ALostConnectionIsRetriedThreeTimesUntilThePlayerCausesARequest) {
    BootInto(Standings(20));
    Win(3);
    // Each round fails the request that the round before has waited for. The pauses grow from 3 to
    // 5 minutes, to 10 to 15, to 300 to 359, and the game of 3 stays in the queue throughout.
    for (const auto& [least, most] : {std::pair(3, 5), {10, 15}, {300, 359}}) {
        Fail(0);
        EXPECT_THAT(MinutesUntilRepeat(), MinutesFrom(least, most));
        EXPECT_EQ(Asked().Header("X-Jexo-Action"), "(none)");
        EXPECT_THAT(Asked().Scores(), ElementsAre(3));
    }
    Fail(0);
    EXPECT_EQ(MinutesUntilRepeat(), -1);
    // The fourth failure has ended the repeats, but a new game sends a request at once and starts
    // the pauses over from the shortest.
    Win(2);
    Fail(0);
    EXPECT_THAT(MinutesUntilRepeat(), MinutesFrom(3, 5));
}

TEST_F(TournamentsClientTest, TheStatusDecidesTheRepeatAndTheMaintenance) {
    struct Case {
        int Status;
        bool NamesTime;
        int Least, Most;
        bool IsOnMaintenance;
    };
    // A named update time fixes the repeat at 20 minutes for 500 and 429, while 504 is repeated
    // within 3 to 5 minutes in spite of it, just like a lost connection (0). Without a named time,
    // 503 and 404 wait for 300 to 359 minutes. Of these statuses, 429 and 404 don't count as a
    // maintenance.
    const Case cases[] = {{500, true, 20, 20, true},    {0, false, 3, 5, true},        {429, true, 20, 20, false},
                          {503, false, 300, 359, true}, {404, false, 300, 359, false}, {504, true, 3, 5, true}};
    BootInto(Standings(20));
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Status);
        Refresh();
        HttpHeaders headers;
        // The header holds a moment on the server's clock, not a duration.
        if (c.NamesTime) headers.Set(Protocol::NextUpdateTimeHeader, std::to_string(ServerNow() + 20 * Minute));
        Fail(c.Status, {}, headers);
        EXPECT_EQ(IsOnMaintenance(), c.IsOnMaintenance);
        EXPECT_THAT(MinutesUntilRepeat(), MinutesFrom(c.Least, c.Most));
        // Settles the repeat that MinutesUntilRepeat has brought about, so that the next case
        // fails a request of its own.
        Reply({});
    }
}

TEST_F(TournamentsClientTest, AMaintenanceOutlastsARestartAndIsAnnouncedOnce) {
    BootInto(Calibrating(2));
    Win(3);
    Fail(500);
    // Set before the restart: the mark has to be stored together with the maintenance, or the
    // popup would come up again after Boot.
    Module->MaintenanceController->SetPopupShown();
    Boot();
    TournamentsMaintenanceController& maintenance = *Module->MaintenanceController;
    EXPECT_TRUE(IsOnMaintenance());
    EXPECT_FALSE(maintenance.ShouldShowPopupFromEventScreen());
    EXPECT_TRUE(maintenance.ShouldShowCalibration(*Current()));
    // The second win completes Calibrating(2) on the device alone, as no answer has confirmed
    // either game. The calibration screen then gives way to the state for a calibration finished
    // locally.
    Win(3);
    EXPECT_FALSE(maintenance.ShouldShowCalibration(*Current()));
    EXPECT_TRUE(maintenance.IsOnMaintenanceAfterLocalCalibrationFinished(*Current()));

    Answer(Standings(6));
    EXPECT_FALSE(IsOnMaintenance());
    // The good answer has ended the first maintenance and its popup mark with it, so this new one
    // may be announced again.
    Refresh();
    Fail(500);
    EXPECT_TRUE(maintenance.ShouldShowPopupFromEventScreen());
    EXPECT_FALSE(maintenance.ShouldShowPopupFromMainScreen(*Current())) << "the stored leaderboards can be shown";
}

TEST_F(TournamentsClientTest, WithoutAnUpdateTimeTheConfiguredHoursCountWhateverTheDeviceClockSays) {
    DeviceLead = -400 * Day;
    // Worked out after DeviceLead is set, because ServerNow depends on it. Measured by the
    // device's clock, which is 400 days behind, this start would still lie far in the future and
    // the tournament wouldn't be active.
    Start = ServerNow() - Hour;
    Config->Set("tournaments_next_update_h", 2);
    BootInto(Standings(20));
    EXPECT_EQ(Current()->State, TournamentState::Active);
    EXPECT_EQ(MinutesUntilRepeat(), 120);
}

// ---- Answers ----

TEST_F(TournamentsClientTest, ABadAnswerChangesNothingAndLosesNoGame) {
    const auto bytesOf = [](const Record& running, const Record& result = nullptr) {
        TournamentsResponseData response;
        response.SetTournament(running);
        response.SetTournamentResult(result);
        return storage::JexoSerializer::Serialize(response);
    };
    storage::Bytes cut = bytesOf(Standings(40));
    cut.resize(cut.size() / 2);
    // The player's row comes first, so erasing the first score leaves an otherwise complete
    // tournament without its player.
    const Record withoutPlayer = Standings(99);
    withoutPlayer->Scores.erase(withoutPlayer->Scores.begin());
    const std::pair<const char*, storage::Bytes> cases[] = {
        {"empty", {}},
        {"cut", cut},
        {"huge", storage::Bytes(4'000'000, 0xFF)},
        {"without the player's row", bytesOf(withoutPlayer)},
        {"another tournament", bytesOf(Standings(40, 3, "b"))},
        {"the result of another", bytesOf(Standings(40, 3, "c"), Standings(40, 3, "b"))},
    };
    BootInto(Standings(20));
    Win(3);
    // Every round starts with an open request that carries the game of 3. A bad answer confirms
    // nothing, so the game must go out again in the request that the round sends at its end.
    for (const auto& [name, bytes] : cases) {
        SCOPED_TRACE(name);
        EXPECT_THAT(Asked().Scores(), ElementsAre(3));
        // Success and code 200 make the bytes the sole reason for the refusal. The state header
        // beside them must be dropped too, or the server would be told of a state whose content
        // the client doesn't hold.
        Reply({.Success = true, .Headers = {{Protocol::StateHeader, "spoilt"}}, .Bytes = bytes, .Code = 200});
        Backend().TrySendRequestToServer(RequestReason::empty);
        EXPECT_EQ(Asked().Header("X-Jexo-State"), "a");
        EXPECT_EQ(Asked().Header("X-Jexo-Tournament"), "a") << "the server is told what the client holds";
    }
    Boot();
    EXPECT_EQ(CurrentId(), "a");
    // 20 from the stored answer plus the unconfirmed 3; a 40 here would mean that a refused answer
    // had been taken over.
    EXPECT_EQ(Current()->GetPlayerScore(0), 23);
}

TEST_F(TournamentsClientTest, AnAnswerWithoutInfoKeepsTheStoredOne) {
    BootInto(Standings(20));
    const Record brief = Standings(40);
    brief->SetInfo(nullptr);
    Refresh();
    Answer(brief);
    // Reading the record back after a restart shows that the merged one was stored: the new score
    // of 40 with the old name.
    Boot();
    EXPECT_EQ(Current()->Name, "cup-a");
    EXPECT_EQ(Current()->GetPlayerScore(0), 40);
}

TEST_F(TournamentsClientTest, TheResultOfATournamentThatWasNeverHeldDoesNotHideTheNewOne) {
    Boot();
    // This client has no record of the tournament that the result belongs to, so there is nothing
    // to settle and b can become the current one.
    Answer(Calibrating(1, "b"), Won());
    EXPECT_EQ(CurrentId(), "b");
}

// ---- The queues ----

TEST_F(TournamentsClientTest, AGameIsCarriedByOneRequestAtATimeUntilItIsConfirmed) {
    BootInto(Standings(20));
    Win(3);
    Win(2);
    Win(-1);
    // The first game opens the request at once, so the later ones have to wait for the next.
    EXPECT_THAT(Asked().Scores(), ElementsAre(3));
    // 20 + 3 + 2 = 25: games count on the device before the server confirms them, while the -1 is
    // neither added nor queued.
    EXPECT_EQ(Current()->GetPlayerScore(0), 25);
    // Confirms the game of 3 alone, since the request carried nothing else; the 2 stays queued.
    Answer(Standings(23));
    Refresh();
    EXPECT_THAT(Asked().Scores(), ElementsAre(2));
    Boot();
    EXPECT_THAT(Asked().Scores(), ElementsAre(2)) << "its request was on its way when the game ended";
    Answer(Standings(25));
    EXPECT_EQ(Backend().GetLocalPlayedGamesCount(), 0);
}

TEST_F(TournamentsClientTest, ARequestThatNeverLeavesReleasesItsResults) {
    BootInto(Standings(20));
    Module->ExtraScoresProvider->SaveExtraScore(6, 3);
    // The dropped request has already claimed the game and the extra score. If it didn't give them
    // back, the request after it would go out without them.
    Server->IsDropping = true;
    Win(3);
    Server->IsDropping = false;
    Refresh();
    EXPECT_THAT(Asked().Scores(), ElementsAre(3));
    EXPECT_EQ(Asked().Body().ExtraScores.size(), 1u);
}

// A log-out aborts the request of the user's manager, and the next log-in creates a new one.
TEST_F(TournamentsClientTest, AnAbortedRequestReleasesItsResults) {
    BootInto(Standings(20));
    // Built beside the module's own objects so that the test can abort a request manager and
    // replace it by hand over the same queues.
    const auto backend = std::make_shared<BackendControllerBase>(*Module);
    const auto games = std::make_shared<SavedGamesProvider>(*Host.LocalStorage, Module->TimeStampController,
                                                            Module->MaintenanceController);
    TournamentsManagerData data(*Host.LocalStorage);
    games->SavePassedLevel(3, "ann");
    Module->ExtraScoresProvider->SaveExtraScore(6, 3);
    // The second round gives the proof: a new manager finds the game and the extra score again
    // only if Abort has released what the first one had claimed.
    for (int logIn = 0; logIn < 2; ++logIn) {
        const auto manager = std::make_shared<TournamentsRequestManager>(*Module, "ann", *backend, data, *games);
        manager->SendRequestToServer(RequestReason::session);
        EXPECT_THAT(Asked().Scores(), ElementsAre(3));
        EXPECT_EQ(Asked().Body().ExtraScores.size(), 1u);
        manager->Abort();
        EXPECT_THAT(Server->Open, IsEmpty());
    }
}

TEST_F(TournamentsClientTest, TimesAreMovedToTheServersClockExactlyOnce) {
    for (const int64_t lead : {30 * Day, -30 * Day}) {
        SCOPED_TRACE(lead);
        DeviceLead = lead;
        Start = ServerNow() - Hour;
        // A user of its own for each lead, so that the second round starts without the tournament
        // and the queues of the first.
        Boot(std::to_string(lead));
        Answer(Standings(20));
        ComeToTheForeground();  // the offset is known, but no longer trusted
        EXPECT_EQ(Asked().Url, "http://tournaments.localhost/timestamp");
        Fail(0);

        Win(3);
        Module->ExtraScoresProvider->SaveExtraScore(6, 3);
        const int64_t wonAt = ServerNow();
        EXPECT_EQ(Asked().Url, "http://tournaments.localhost/timestamp") << "they can't go out before that is known";
        // Puts an hour between winning and sending, so that a time taken at the moment of sending
        // would be noticed.
        Pass(Hour);
        // The first run moves the stored times by the offset. The second starts from what the
        // first has stored, and a repeated correction would put them 30 days off.
        for (int run = 0; run < 2; ++run) {
            Boot(std::to_string(lead));
            Fail(404);
            Refresh();
            EXPECT_EQ(Asked().Body().Games.at(0).Time, wonAt);
            EXPECT_EQ(Asked().Body().ExtraScores.at(0).Time, wonAt);
        }
        Answer(Standings(29));
        EXPECT_FALSE(Module->ExtraScoresProvider->HasSavedExtraScores());
    }
}

// The first exchange after a tournament's end settles its result.
TEST_F(TournamentsClientTest, AnExchangeWaitsForTheTimeThatItsResultsNeed) {
    BootInto(Standings(20));
    // After the restart the server's time has to be learnt anew, and the lost connection doesn't
    // bring it. The game therefore waits behind a question for the time.
    Boot();
    Fail(0);
    Win(3);
    const auto isQuestion = [&] { return Asked().Url.ends_with("/timestamp"); };
    // A failed question must not let the exchange through with an uncertain time: nothing else is
    // opened, and what comes after the pause is the question again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_TRUE(isQuestion());
        Fail(0);
        EXPECT_THAT(Server->Open, IsEmpty());
        EXPECT_GT(MinutesUntilRepeat(), 0);
    }
    TellTime();
    EXPECT_FALSE(isQuestion());
    EXPECT_THAT(Asked().Scores(), ElementsAre(3));
    Answer(Standings(23));
    // The time is known by now, so this game goes out without another question.
    Win(2);
    EXPECT_FALSE(isQuestion());

    // A server without a clock must not keep the tournament from going on.
    Boot();
    Fail(0);
    Module->ExtraScoresProvider->SaveExtraScore(6, 3);
    Refresh();
    EXPECT_TRUE(isQuestion());
    // Answered by hand so that the reply holds nothing but its code and tells no time. The
    // question is copied before it is removed, and removed before its callback runs, because the
    // callback opens the exchange that Asked must then find in front.
    const auto question = Asked();
    Server->Open.pop_front();
    question.Callback({.Code = 404});
    EXPECT_FALSE(isQuestion());
}

TEST_F(TournamentsClientTest, ExtraScoresOfOneSecondKeepTheirOwnClocks) {
    BootInto(Standings(20));
    const int64_t wonAt = ServerNow();
    // This one is saved while the offset is trusted and the next one after that trust is lost,
    // both within the same second. Their equal times can't tell which still needs a correction.
    Module->ExtraScoresProvider->SaveExtraScore(6, 3);
    ComeToTheForeground();
    Module->ExtraScoresProvider->SaveExtraScore(8, 4);

    // The device's clock is put forward before the server's time is known again.
    Pass(Hour);
    // The offset measured from now on is an hour larger. It may be applied to the second score
    // alone, which moves to before wonAt, while the first keeps its exact time.
    DeviceLead = Hour;
    Fail(404);
    Refresh();
    ASSERT_EQ(Asked().Body().ExtraScores.size(), 2u);
    EXPECT_EQ(Asked().Body().ExtraScores[0].Time, wonAt);
    EXPECT_LT(Asked().Body().ExtraScores[1].Time, wonAt);
}

TEST_F(TournamentsClientTest, DuringAMaintenanceAnEstimatedTimeStaysIfTheServerMayHaveSeenIt) {
    DeviceLead = Hour / 2;
    BootInto(Standings(20));
    Refresh();
    Fail(500);
    // Wins a game while the server's time is unknown, fails its request with the given status,
    // lets a later failure bring the time, and returns by how much the game's time has moved. The
    // last three steps confirm the game and enter a maintenance again, which the next call relies
    // on.
    const auto timeAfterFailure = [&](int status) {
        Boot();
        Fail(0);
        Win(3);
        const int64_t estimate = Asked().Body().Games.at(0).Time;
        Fail(status);
        Refresh();
        Fail(500);
        Refresh();
        const int64_t correction = Asked().Body().Games.at(0).Time - estimate;
        Answer(Standings(23));
        Refresh();
        Fail(500);
        return correction;
    };
    // After a lost connection the server may have stored the game under the estimate, so the
    // estimate stays. A 503 is a clear refusal, so the time may be put right: the device is 1800
    // seconds ahead, and the correction is -1800.
    EXPECT_EQ(timeAfterFailure(0), 0);
    EXPECT_EQ(timeAfterFailure(503), -DeviceLead);
}

// ---- Users ----

TEST_F(TournamentsClientTest, WhatAnotherUserHasWonIsNeverCreditedToTheNewOne) {
    BootInto(Standings(20));
    Current()->Data.SetVisitedTournamentScreen(true);
    Win(3);
    Module->ExtraScoresProvider->SaveExtraScore(6, 3);
    // 20 from the server, 3 from the game and 6 from the extra score.
    EXPECT_EQ(Current()->GetCalibratedScore(), 29);

    Boot("bob");
    // The game left over by ann goes out first, under her own name. The answer to it belongs to
    // her as well, so bob still holds no tournament after it.
    EXPECT_EQ(Asked().Header("X-Jexo-Zolm"), "ann");
    EXPECT_THAT(Asked().Scores(), ElementsAre(3));
    Answer(Standings(23));
    EXPECT_EQ(CurrentId(), "(none)");
    EXPECT_EQ(Asked().Header("X-Jexo-Zolm"), "bob");
    EXPECT_EQ(Asked().Header("X-Jexo-State"), "(none)");
    EXPECT_THAT(Asked().Scores(), IsEmpty());
    EXPECT_THAT(Asked().Body().ExtraScores, IsEmpty());
    Answer(Standings(1));
    EXPECT_EQ(Current()->GetCalibratedScore(), 1);
    EXPECT_FALSE(Current()->Data.VisitedTournamentScreen());

    Boot("ann");
    // The game was confirmed by the request sent at bob's start and must not be sent twice. The
    // extra score is still unconfirmed and comes back with its owner.
    EXPECT_THAT(Asked().Scores(), IsEmpty());
    EXPECT_EQ(Asked().Body().ExtraScores.size(), 1u);
}

TEST_F(TournamentsClientTest, WithoutAUserTheModuleIdlesAndKeepsTheGamesForTheNextOne) {
    BootInto(Standings(20));
    Boot("");
    // Won while nobody is logged in, so the game belongs to no one yet. It goes out with bob's
    // request after his first answer, unlike the games that another user has won.
    Win(2);
    EXPECT_EQ(CurrentId(), "(none)");
    EXPECT_THAT(Server->Open, IsEmpty());

    Boot("bob");
    Answer(Calibrating(3));
    Refresh();
    EXPECT_THAT(Asked().Scores(), ElementsAre(2));
}

}  // namespace
}  // namespace vellicor::tournaments
