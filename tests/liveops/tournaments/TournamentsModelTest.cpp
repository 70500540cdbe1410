/*
 * Plays the tournament model from boot to payout against a scripted server and clock. A test boots
 * the module, answers its requests with records for the running tournament and sometimes for a
 * finished one, and then reads the current tournament, the parked popup, the sent analytics and
 * the owned awards. Booting again in the middle of a test stands for a restart, so what is
 * expected after it must have come from storage or from the new answer. The last tests put a gate
 * in front of a tournament and watch its progress flags.
 */
#include "engagement/modifiers/ModifierController.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/awards/records/LegacyAwards.h"
#include "liveops/tournaments/content/TournamentsResourceLoader.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/model/TournamentsModifiersApplier.h"
#include "tests/liveops/tournaments/TournamentsLogicTest.h"
#include "tests/support/CountedGate.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Sent.Take hands over the reports gathered since the last call and removes them, so a second Take
// that finds nothing proves that an event wasn't sent again.
struct TournamentsModelTest : TournamentsLogicTest {
    TournamentsEventController& Events() const { return *Module->EventController; }
    bool HasContent() const { return Events().ResourcesLoader->BundleDataController->CurrentBundleData() != nullptr; }
    // Asks the awards manager itself, so it tells whether an award was really given and not just
    // announced through ApplyReward.
    bool Owns(uint32_t award) const {
        return awards::FindAward(Host.AwardsManager->DataManager().Data().EventModels, award) != nullptr;
    }
    bool OwnsGold() const { return Owns(GoldAward); }
    // Opens a request first, because Answer needs one to reply to. A test that wants something to
    // happen between the two calls Refresh and Answer itself.
    void Update(const Record& running, const Record& result = nullptr) {
        Refresh();
        Answer(running, result);
    }
    // Lists the names in the order in which the leaderboard holds its rows. In these tests board 0
    // ranks by total score and board 1 by best score.
    std::vector<std::string> Names(int board) const {
        std::vector<std::string> names;
        for (const auto& row : Current()->Leaderboards.at(board).data) names.push_back(row->Name());
        return names;
    }
};

// ---- The start ----

TEST_F(TournamentsModelTest, TheModuleStaysInertUnlessItsSwitchIsExactlyOne) {
    // 2 stands for any value that isn't zero but isn't one either: a check for "not zero" would
    // wrongly turn the module on.
    for (const int value : {0, 2}) {
        Config->Set("tournaments_enabled", value);
        Boot();
        Win(3);
        EXPECT_FALSE(Module->IsEnabled());
        EXPECT_FALSE(Module->GetWinScreenWidget(0));
        EXPECT_FALSE(Module->TryShowPendingPopUp({}));
        EXPECT_FALSE(Module->OpenTournamentsScreenFromDeeplink("game://tournaments"));
        EXPECT_THAT(Server->Open, IsEmpty());
        EXPECT_FALSE(std::filesystem::exists(TournamentsPaths::Directory()));
    }
    // Both parts are missing but the message names only appStateSender, so that one is checked
    // first. The switch was last set to 2, which means that the check also covers a module that is
    // turned off.
    Host.UiAdapter = nullptr;
    Host.AppStateSender = nullptr;
    EXPECT_THAT([&] { Boot(); }, testing::ThrowsMessage<std::invalid_argument>("appStateSender"));
}

TEST_F(TournamentsModelTest, TheServersClockStartsAndEndsATournament) {
    // The tournament is known an hour before it starts. Until then a win doesn't count towards its
    // calibration and its content isn't loaded.
    Start = ServerNow() + Hour;
    BootInto(Calibrating(3));
    Win(3);
    EXPECT_EQ(Current()->State, TournamentState::Pending);
    EXPECT_EQ(Current()->GetCalibrationScoreForOneLeaderboard(), 0u);
    EXPECT_FALSE(HasContent());
    EXPECT_THAT(Sent.Take("tournaments_new"), ElementsAre(HasSubstr(R"("state":"wait")")));

    // One second past the start. The state changes by the clock alone, before the next answer
    // arrives.
    Pass(Hour + 1);
    Settle();
    EXPECT_EQ(Current()->State, TournamentState::Active);
    EXPECT_TRUE(HasContent());
    Answer(Calibrating(2));
    // This brings the clock to about a day less 59 seconds after the start, which is still inside
    // the tournament; the next step takes it about two seconds past the full day.
    Pass(Day - Minute);
    EXPECT_TRUE(Events().HasActiveAndVisibleTournament());
    Pass(Minute + 1);
    EXPECT_EQ(Current()->State, TournamentState::Finished);
    EXPECT_FALSE(Current()->IsFinished) << "only the server's result finishes it";
    EXPECT_THAT(Sent.Take("tournaments_new"), IsEmpty());
}

TEST_F(TournamentsModelTest, TheCalibrationCountsLocallyAndItsEndIsToldOnce) {
    BootInto(Calibrating(3));
    std::vector<std::string> joined;
    Module->OnBecameTournamentParticipant.AddCall(Game.get(), [&](const std::string& id) { joined.push_back(id); });
    // Two of the three calibration games are played, so one is left and the score is 2 + 3 = 5.
    // There is no leaderboard yet, hence rank -1.
    Win(2);
    Win(3);
    EXPECT_EQ(Current()->GetLocalCalibrationGamesLeft(), 1);
    EXPECT_EQ(Current()->GetCalibrationScoreForOneLeaderboard(), 5u);
    EXPECT_EQ(Current()->GetPlayerRank(0), -1);

    // The first answer with standings ends the calibration. The same answer again, and later a
    // restart, must neither add a second call to joined nor send a second report.
    Answer(Standings(8));
    Update(Standings(8));
    EXPECT_TRUE(Current()->Data.NeedShowCalibration());
    EXPECT_EQ(Screens->Parked, TournamentsRequestedPopupType::CalibrationPassed);
    EXPECT_THAT(joined, ElementsAre("a"));
    BootInto(Standings(8));
    EXPECT_THAT(Sent.Take("tournaments_calibration_finish"),
                ElementsAre(HasSubstr(R"("id":"cup-a","module_ver":"2.13.0","loc":3,"skill_group":2,"time_zone":5)")));
}

// ---- Leaderboards ----

TEST_F(TournamentsModelTest, EachLeaderboardHasItsOwnOrderAndAWinMovesThePlayerAtOnce) {
    BootInto(Standings(5));
    EXPECT_THAT(Names(0), ElementsAre("x", "y", "z", "me"));
    EXPECT_THAT(Names(1), ElementsAre("y", "z", "me", "x"));
    EXPECT_EQ(Current()->JexoId, JexoId(100003, 117, TournamentsHelper::HashOf("a")));

    // The total becomes 5 + 27 = 32 and lifts the player from fourth to second place; the best
    // score becomes 27, which is enough for the first. Both happen before the server has answered.
    Win(27);
    EXPECT_TRUE(Current()->WaitingForUpdate);
    EXPECT_THAT(Names(0), ElementsAre("x", "me", "y", "z"));
    EXPECT_THAT(Names(1), ElementsAre("me", "y", "z", "x"));
    EXPECT_EQ(Current()->GetRankDelta(0), 2);
    // The server's 20 points put the player third. The two places gained before and the one lost
    // now leave a change of 1.
    Answer(Standings(20));
    EXPECT_FALSE(Current()->WaitingForUpdate);
    EXPECT_EQ(Current()->GetRankDelta(0), 1) << "changes add up until they are shown";
    Current()->ResetRanksDelta();
    EXPECT_EQ(Current()->GetRankDelta(0), 0);
    // There is no leaderboard 2, and -1 tells that apart from a rank that hasn't changed.
    EXPECT_EQ(Current()->GetRankDelta(2), -1);

    Update(Calibrating(0));
    EXPECT_EQ(Current()->GetPlayerScore(0), 20) << "an answer without rows keeps the leaderboards";
}

TEST_F(TournamentsModelTest, AnAnswerKeepsThePointsThatTheServerDoesNotKnowYet) {
    Boot();
    // This game is a minute old when the tournament starts, so its 100 points must not be added to
    // the 5 from the server.
    Win(100);
    Pass(Minute);
    Start = ServerNow() - 1;
    Answer(Standings(5));
    EXPECT_EQ(Current()->GetPlayerScore(0), 5) << "a game from before the tournament doesn't count in it";

    // The request leaves before the win, so its answer can't include the 27 points and they are
    // added locally: 5 + 27 = 32. When the next answer brings 32 itself, they must not be counted
    // a second time.
    Refresh();
    Win(27);
    Answer(Standings(5));
    EXPECT_EQ(Current()->GetPlayerScore(0), 32);
    EXPECT_EQ(Current()->GetPlayerRank(0), 1);
    Update(Standings(32, 27));
    EXPECT_EQ(Current()->GetPlayerScore(0), 32);
}

TEST_F(TournamentsModelTest, WithOnlyTheBestScoreThatLeaderboardIsTheMainOne) {
    const Record record = Standings(20, 7);
    // Has to be set before the boot, since the list of leaderboards is built from the answer. The
    // best score then moves to index 0, and the place by total score is -1 because that
    // leaderboard doesn't exist.
    record->Info()->HasTotalScore = false;
    BootInto(record);
    ASSERT_EQ(Current()->Leaderboards.size(), 1u);
    EXPECT_EQ(Current()->GetCalibratedScore(), 7);
    EXPECT_EQ(Current()->GetPlaces().Sum, -1);
    EXPECT_EQ(Current()->GetPlaces().Best, 3);
}

TEST_F(TournamentsModelTest, TheBadgeShowsOnlyForALeaderboardThatWasSeenAtAnotherRank) {
    BootInto(Standings(5));
    Current()->Data.SetVisitedLeaderboards(true);
    // Remembers the rank at which leaderboard 0 was seen. The call for 7, which doesn't exist,
    // must be harmless.
    Current()->OnLeaderboardVisited(0);
    Current()->OnLeaderboardVisited(7);
    // Only the best score changes, and with it leaderboard 1, which the player has never opened,
    // so there is no badge.
    Update(Standings(5, 99));
    EXPECT_FALSE(Current()->NeedShowBannerBadge());
    // Now the total rises from 5 to 20 and moves the player on leaderboard 0. The rank seen
    // earlier has survived the restart, so the badge appears until that leaderboard is visited
    // again.
    BootInto(Standings(20, 99));
    EXPECT_TRUE(Current()->NeedShowBannerBadge());
    EXPECT_FALSE(Current()->LeaderboardProgressDiffers(1));
    Current()->OnLeaderboardVisited(0);
    EXPECT_FALSE(Current()->NeedShowBannerBadge());
}

TEST(TournamentsStandingsTest, ALeaderboardWithoutThePlayerGivesNoRankAndNoChange) {
    using Row = TournamentsResponseTournamentLeaderboardData;
    const auto boardOf = [](bool hasPlayer) {
        return std::vector{
            LeaderboardData::Of(LeaderboardType::total_score,
                                {std::make_shared<Row>(Row{"x"}), std::make_shared<Row>(Row{"me", hasPlayer})})};
    };
    // The second argument is the earlier standing from which the change is counted. If the player
    // is missing from either side there is nothing to compare, so the change is 0 and not a jump
    // from or to -1.
    const PlayerEntryData lost(boardOf(false), PlayerEntryData(boardOf(true), {}));
    EXPECT_EQ(std::tuple(lost.GetRank(0), lost.GetScore(0), lost.GetRankDelta(0)), std::tuple(-1, -1, 0));
    EXPECT_EQ(PlayerEntryData(boardOf(true), lost).GetRankDelta(0), 0);
}

TEST(TournamentsStandingsTest, ATrophyWithoutALookLeavesItsPlacesToTheNext) {
    struct Look {
        TrophyType Type;
        uint32_t MedalId = 0;
    };
    using enum TrophyType;
    // Each trophy is given as its type, the last place it covers and its medal. The result has one
    // look for each place, with the medal filled in.
    const auto medalsOf = [](const std::vector<Look>& looks) {
        std::vector<uint32_t> medals;
        for (const Look& row :
             TournamentsHelper::CreateRanksData({{Gold, 1, 7}, {Silver, 3, 8}, {Bronze, 4, 9}}, looks))
            medals.push_back(row.MedalId);
        return medals;
    };
    // Gold covers place 1 and silver places 2 and 3. Bronze has no look, so place 4 is left out,
    // and the copper look has no trophy to belong to.
    EXPECT_THAT(medalsOf({{Gold}, {Silver}, {Copper}}), ElementsAre(7, 8, 8));
    // Silver has no look here, so its places 2 and 3 go to bronze along with place 4. The order of
    // the looks makes no difference.
    EXPECT_THAT(medalsOf({{Bronze}, {Gold}}), ElementsAre(7, 9, 9, 9));
}

TEST_F(TournamentsModelTest, TheHostsModifiersChangeTheScoreOnlyWhileThereIsATournament) {
    struct Doubling : engagement::IModifierProvider {
        std::vector<engagement::ModifierData> GetModifiers(const JexoId& id) override {
            return {{.Id = id, .Value = 2}};
        }
    };
    const std::shared_ptr<engagement::ModifierController> modifiers(
        new engagement::ModifierController({std::make_shared<Doubling>()}, {}, {}));
    Host.ModifierController = modifiers;
    Boot();
    // Won before there is a tournament, so it is sent as 2 although the provider is already there.
    // The later win of 3 is sent as 3 * 2 = 6.
    Win(2);
    Answer(Standings(20));
    Win(3);
    EXPECT_THAT(Asked().Scores(), ElementsAre(2, 6));
    const auto earned = Module->ModifiersApplier->GetLastEarnedScore();
    EXPECT_EQ(std::pair(earned.Initial, earned.Modified), std::pair(3, 6));
}

TEST_F(TournamentsModelTest, TheBannerIsReportedOnceASessionWhenItIsShownAndInFocus) {
    BootInto(Standings(20));
    const auto reports = [&] { return Sent.Take("tournaments_show_banner").size(); };
    Current()->OnBannerShown();
    EXPECT_EQ(reports(), 0u);
    // The banner already counts as shown, so the first gain of focus reports it. Losing and
    // regaining focus adds nothing in the same session.
    for (const bool isFocus : {true, false, true, false}) Current()->OnFocusChanged(isFocus);
    EXPECT_EQ(reports(), 1u);
    Current()->ResetSessionFlag();
    Current()->OnFocusChanged(true);
    EXPECT_EQ(reports(), 1u);
    // Nothing follows this reset, but the banner is still shown and in focus, so the new session
    // reports it at once. After the reset before, it was out of focus and had to wait.
    Current()->ResetSessionFlag();
    EXPECT_EQ(reports(), 1u);
}

// ---- The finish ----

TEST_F(TournamentsModelTest, AFinishWaitsForItsPopupPaysOnceAndMakesRoomForTheNextTournament) {
    // The answer brings a result for "a" and the next tournament "b" together. The finish is
    // reported right away, but the award waits for the popup.
    BootInto(Standings(20));
    Update(Calibrating(1, "b"), Won());
    EXPECT_THAT(Sent.Take("tournaments_finish"),
                ElementsAre(HasSubstr(R"("award_sum":"gold","place_sum":"1","award_best":"","place_best":"3")")));
    EXPECT_FALSE(OwnsGold());

    // After a restart the finish is still pending: the popup is asked for again, the report isn't
    // sent again.
    Boot();
    EXPECT_EQ(Screens->Parked, TournamentsRequestedPopupType::EventEnded);
    EXPECT_THAT(Sent.Take("tournaments_finish"), IsEmpty());
    std::vector<std::string> rewards;
    Module->ApplyReward.AddCall(Game.get(), [&](const awards::AwardEvent& award) { rewards.push_back(award.Id); });
    const auto finished = Current();
    // Showing the popup gives the award; closing it later calls ApplyReward and lets "b" in. Gold
    // must appear just once in rewards.
    Events().OnEventEndedPopUpShown();
    EXPECT_TRUE(OwnsGold());
    Update(Calibrating(1, "b"));
    EXPECT_EQ(Current(), finished) << "answers wait while the popup shows";

    Events().OnAwardPopUpClosed(finished);
    Settle();
    EXPECT_EQ(CurrentId(), "b");
    EXPECT_THAT(rewards, ElementsAre("a-gold"));

    // A screen of the old tournament may still be closing.
    Current()->Data.SetPromoPopupShown();
    // A late change to the finished tournament must not reach the stored progress of "b". The
    // restart proves it, since the promo flag is then read back from storage.
    finished->Data.SetVisitedLeaderboards(true);
    Events().OnNextTimePopUpClosed(finished);
    EXPECT_EQ(CurrentId(), "b");
    Boot();
    EXPECT_TRUE(Current()->Data.IsPromoPopupShown());
}

TEST_F(TournamentsModelTest, AFinishThatIsClosedWithoutHavingBeenShownDoesNotComeBack) {
    BootInto(Standings(20));
    Update(Calibrating(1, "b"), Won());
    // Closed without OnEventEndedPopUpShown, so closing has to give the award itself.
    Events().OnAwardPopUpClosed(Current());
    Settle();
    EXPECT_EQ(CurrentId(), "b");
    EXPECT_TRUE(OwnsGold());
}

TEST_F(TournamentsModelTest, AResultThatComesBeforeTheLastOneWasSeenTakesNoTrophyFromEither) {
    constexpr uint32_t SecondAward = GoldAward + 1;
    const Record second = Standings(99, 3, "b");
    second->Achievements = {{"b-gold", SecondAward, "total_score", "gold", false, Start + Day}};
    for (const char* when : {"before the popup", "while the popup shows", "killed afterwards"}) {
        SCOPED_TRACE(when);
        // Awards outlive a boot, so they are cleared here; otherwise OwnsGold would be true from
        // the case before. Each case boots under its own name, and the killed one uses the same
        // name again to find its state.
        Host.AwardsManager->DataManager().Data().EventModels.clear();
        Boot(when);
        Answer(Standings(20));
        std::vector<std::string> rewards;
        Module->ApplyReward.AddCall(Game.get(), [&](const awards::AwardEvent& award) { rewards.push_back(award.Id); });
        Update(Standings(20, 3, "b"), Won());
        const auto first = Current();
        if (when == std::string("while the popup shows")) Events().OnEventEndedPopUpShown();
        // The result of "b" arrives while the finish of "a" is still open. Gold is given at this
        // point whatever the popup's state, so that it can't be lost when "b" takes over.
        Update(Calibrating(1, "c"), second);
        EXPECT_TRUE(OwnsGold());

        // After a kill the first popup doesn't return: its award has been given, and the boot goes
        // straight to the finish of "b".
        if (when == std::string("killed afterwards")) {
            Boot(when);
        } else {
            Events().OnAwardPopUpClosed(first);
            Settle();
            EXPECT_THAT(rewards, ElementsAre("a-gold"));
        }
        ASSERT_EQ(CurrentId(), "b");
        EXPECT_EQ(Screens->Parked, TournamentsRequestedPopupType::EventEnded);
        Events().OnAwardPopUpClosed(Current());
        Settle();
        EXPECT_TRUE(Owns(SecondAward));
        EXPECT_EQ(CurrentId(), "c");
    }
}

TEST_F(TournamentsModelTest, SomeTournamentsEndWithoutAPopup) {
    const Record withdrawn = Calibrating(0), silent = Standings(20);
    withdrawn->Status = "not.found";
    silent->Info()->IsSilent = true;
    struct Case {
        const char* Name;
        Record Held, Result;
        std::vector<TournamentFinishedInfo> Told;
        bool WinsGold = false;
    };
    // Told lists the calls expected from OnTournamentFinished. Withdrawn and silent tournaments
    // end without one. Awards aren't cleared between these cases, so the one that wins gold has to
    // stay last.
    const Case cases[] = {
        {"withdrawn", Standings(20), withdrawn, {}},
        {"silent", silent, Won(), {}},
        {"no points", Standings(0, 0), Standings(0, 0), {{"a", false, -1}}},
        {"calibrated by the last request", Calibrating(1), Won(), {{"a", false, -1}}, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Boot(c.Name);
        Answer(c.Held);
        std::vector<TournamentFinishedInfo> told;
        Module->OnTournamentFinished.AddCall(Game.get(),
                                             [&](const TournamentFinishedInfo& info) { told.push_back(info); });
        // For the silent case the flag is on the tournament that the player holds, not on the
        // result from Won().
        Update(Calibrating(1, "b"), c.Result);
        EXPECT_EQ(CurrentId(), "b");
        EXPECT_NE(Screens->Parked, TournamentsRequestedPopupType::EventEnded);
        EXPECT_EQ(told, c.Told);
        EXPECT_EQ(OwnsGold(), c.WinsGold);
    }
}

TEST_F(TournamentsModelTest, ATournamentWhoseContentCannotBeHadIsTriedAgainWithTheNextAnswer) {
    // The server's answer arrives but the content doesn't, so the tournament doesn't become
    // current. Once the fault is over, answering with the same standings is enough to bring it in.
    services::Server::Current().Fail("resources", services::Fault::Down);
    BootInto(Standings(20));
    Player.Seconds(1);
    Pass(20);
    EXPECT_EQ(CurrentId(), "(none)");
    services::Server::Current().Fail("resources", services::Fault::None);
    Pass(400);
    Settle();
    Update(Standings(20));
    EXPECT_EQ(CurrentId(), "a");
    EXPECT_TRUE(HasContent());
}

// ---- The gradual launch ----

struct TournamentsGateTest : TournamentsModelTest {
    // Stands at 4 of 10 and guards tournament "a" alone. For any other event it returns null,
    // which means that there are no conditions.
    struct GateOfA : tests::CountedGate {
        GateOfA() : CountedGate(4, 10) {}
        Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t module, uint32_t event) override {
            return module == 117 && event == TournamentsHelper::HashOf("a") ? this : nullptr;
        }
    };
    uint64_t Flags() const { return Current()->Data.Progress().Flags; }

    const std::shared_ptr<GateOfA> Gate = std::make_shared<GateOfA>();
};

TEST_F(TournamentsGateTest, WithoutConditionsTheGateOpensAtOnceAndUnseen) {
    BootInto(Standings(20));
    // 7 has the three lowest flag bits set. It is expected both without a controller and, below,
    // with one that has no gate for "b".
    EXPECT_EQ(Flags(), 7u);
    Host.GradualController = Gate;
    Boot("bob");
    Answer(Standings(20, 3, "b"));
    EXPECT_EQ(Flags(), 7u);
}

TEST_F(TournamentsGateTest, TheUnlockIsAnimatedOnlyForAPlayerWhoHasSeenTheLock) {
    Host.GradualController = Gate;
    for (const bool hasSeenLock : {true, false}) {
        Boot(hasSeenLock ? "ann" : "bob");
        Answer(Standings(20));
        Update(Standings(20));
        EXPECT_EQ(Flags(), 0u);
        EXPECT_EQ(Events().GradualLaunchController->GetConditionCount(0).TargetValue, 10u);
        // This entry is what marks the lock as seen. Showing the banner isn't enough: the second
        // player gets the banner too and still ends with flags 7.
        if (hasSeenLock) Current()->Data.Progress().GradualLaunchShownValues[1] = 4;
        Current()->OnBannerShown();
        Current()->OnFocusChanged(true);

        // A player who has seen the lock gets only the first bit, which leaves the animation to be
        // shown; for the other one the remaining bits are set at once. The banner is reported a
        // second time in the same session because its state has changed from locked to active.
        Gate->EventUnlockConditionsReached();
        EXPECT_EQ(Flags(), hasSeenLock ? 1u : 7u);
        EXPECT_THAT(Sent.Take("tournaments_show_banner"), ElementsAre(HasSubstr("locked"), HasSubstr("active")));
    }
}

}  // namespace
}  // namespace vellicor::tournaments
