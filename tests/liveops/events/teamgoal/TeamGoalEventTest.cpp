/*
 * Digs for the jewels of a team goal in the whole game, as the player and as the planned
 * team-mates, and checks stages, award, wallet and reports. Tests lay out a small field or a plan
 * of moves, save it and restart, because a plan takes effect only when the event is loaded again.
 * After the restart they listen to the progress through a sample screen, which can hold the
 * team-mates' moves back. Many set the clock close to the finish date, to see which moves still
 * count around the timeout.
 */
#include <filesystem>

#include "desktop/Launch.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/teamgoal/TeamGoalVideoFiles.h"
#include "tests/liveops/events/teamgoal/TeamGoalTest.h"
#include "tests/liveops/events/ui/SampleLock.h"
#include "tests/support/Kill.h"
#include "tests/support/WonAwards.h"
#include "ui/cards/JexoWidgetData.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::teamgoal {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using tests::WonAwards;

// Stands in for the dig screen. The test sets both flags, and team-mates' moves wait while it is
// animating or not ready; forced refreshes are counted. It is also the owner under which the
// progress handlers are registered.
struct SampleDigScreen : Object, ITeamGoalEventScreen {
    bool IsAnimating = false, IsReady = true;
    int Refreshes = 0;

    bool IsAnyAnimationPlaying() const override { return IsAnimating; }
    bool IsLevelReady() const override { return IsReady; }
    void ForceUpdateData() override { ++Refreshes; }
};

class TeamGoalEventTest : public TeamGoalTest {
protected:
    void SetUp() override { AwaitBanner(); }

    // Notes what the progress raises, with a "!" for what was forced.
    void Listen() {
        TeamGoalEventProgressController& progress = Running()->Progress();
        const auto note = [this](const std::string& word, bool force) { Heard.push_back(word + (force ? "!" : "")); };
        // The handlers copy note, as they are called long after Listen has returned. They belong
        // to the event that runs now, so tests listen again after a restart.
        progress.CellRemoved.AddCall(&Screen, [=](Cell, bool force) { note("cell", force); });
        progress.StageCompleted.AddCall(&Screen, [=](bool force) { note("stage", force); });
        progress.LevelComplete.AddCall(&Screen, [=](bool force) { note("field", force); });
        progress.Complete.AddCall(&Screen, [=] { note("complete", false); });
        progress.JewelFound.AddCall(&Screen, [=](const TeamGoalJewelDataModel& jewel, bool fillsStage, bool force) {
            note(fmt::format("jewel{}{}", jewel.Id, fillsStage ? "+" : ""), force);
        });
        Running()->UiDataProvider().EventScreenController = &Screen;
        Sent.Take();
    }
    Words TakeHeard() { return std::exchange(Heard, {}); }

    // Leaves only these moves in the plan, for team-mate 2, in seconds from now. It holds from the next start.
    static void Plan(const std::vector<int>& seconds) {
        // Every other move is cleared, so an empty list silences the team. Negative seconds lie in
        // the past and are caught up with at the next start.
        for (TeamGoalBotDataModel& bot : Data().Bots) bot.Moves.clear();
        for (int later : seconds) Data().Bots[2].Moves.push_back(events::LocalNowUnix() + later);
        Running()->SaveProgress();
    }
    // Leaves a field of one cell with one jewel, in the fourth stage and one jewel short of what
    // it needs. The next dig therefore opens the cell, fills the stage and wins the event.
    static void LeaveLastJewel(uint8_t id) {
        LayOut(1, {{id, 0, 0}});
        Data().CurrentStageIndex = 3;
        Data().JewelsFound = Running()->Progress().Sequence()->Stages[3] - 1;
        Running()->SaveProgress();
    }
    void Restart() {
        Game.Restart();
        AwaitEvent();
    }

    SampleDigScreen Screen;
    Words Heard;
};

TEST_F(TeamGoalEventTest, ThePlayerEarnsMovesAndDigsThroughFourStagesToTheAward) {
    // Keeps an ad from coming between the level and its win screen.
    host::DesktopHost::Running().GetDevice().Settings().Ads.Interstitials = false;
    Game.Take({"miniature=13", "board", "level", "screen=win_screen"});
    EXPECT_THAT(Reports("lo_currency_got", {"value", "source", "currency_count"}), ElementsAre("12 12", "6 0 18"));
    Restart();
    EXPECT_EQ(Running()->Wallet().Balance(), 18u);

    Running()->Wallet().Set(500);
    // Digs until a single jewel is left in the last field of the sequence, so that the next one
    // ends the event. The 500 moves set above are there to outlast the digging.
    const size_t fields = Running()->Progress().Sequence()->Sequence.size();
    while (Data().CurrentSequenceIndex + 1 < fields || Data().Progress->Jewels.size() > 1) DigUpJewel();
    EXPECT_THAT(Reports("lo_stage_finish", {"stage"}), ElementsAre("1", "2", "3"));
    EXPECT_THAT(WonAwards(), IsEmpty());

    Listen();
    DigUpJewel();
    // How many cells the last jewel takes is of no interest, so their notes are dropped.
    std::erase(Heard, "cell");
    EXPECT_THAT(Heard, ElementsAre("stage", "complete", testing::EndsWith("+")));
    Words reports = Reports("lo_", {"name", "stage", "reason", "levels_finished_total"});
    std::erase(reports, "lo_progress");
    EXPECT_THAT(reports, ElementsAre("lo_stage_finish 4", "lo_level_finish 4", "lo_reward_claim", "lo_finish 4 win 12",
                                     "lo_state"));
    // The field still has a closed cell, but after the win it can no longer be dug.
    EXPECT_FALSE(Running()->Progress().MakePlayerMove(Data().Progress->ClosedCells().at(0)));
    EXPECT_THAT(WonAwards(), SizeIs(1));

    EXPECT_FALSE(std::filesystem::is_empty(TeamGoalVideoFiles::GetVideoFolderPath()));
    // Hiding the banner of the won event ends it and clears its videos. The folder itself has to
    // stay, since is_empty throws for a path that does not exist.
    Running()->OnBannerHide();
    EXPECT_FALSE(Running());
    EXPECT_TRUE(std::filesystem::is_empty(TeamGoalVideoFiles::GetVideoFolderPath()));
}

TEST_F(TeamGoalEventTest, AMoveOpensOneClosedCellAndCreditsEveryJewelThatItCompletes) {
    TeamGoalEventProgressController& progress = Running()->Progress();
    LayOut(3, {{32, 0, 0}, {22, 0, 0}});  // they share the corner
    Data().CurrentSequenceIndex = 0;
    // Two jewels are missing from the first stage, exactly those in the field, so the dig that
    // completes both also ends the stage.
    Data().JewelsFound = progress.Sequence()->Stages[0] - 2;
    Running()->Wallet().Set(4);
    Running()->Onboarding().On(events::OnboardingTrigger::BannerClick);
    Sent.Take();
    Running()->OnboardScreen();
    Running()->OnboardScreen();
    EXPECT_THAT(Reports("lo_", {"step", "level_id"}), ElementsAre("2", "3", "77"));
    Listen();

    for (Cell cell : {Cell{2, 1}, {1, 0}, {0, 1}}) EXPECT_TRUE(progress.MakePlayerMove(cell));
    // The first cell is already open and the other two lie outside the 3x3 field. Refusals cost
    // nothing: with 4 moves in the wallet, the dig after them is still paid for.
    for (Cell cell : {Cell{2, 1}, {3, 0}, {-1, 1}}) EXPECT_FALSE(progress.MakePlayerMove(cell));
    EXPECT_THAT(Reports("lo_progress",
                        {"object", "count", "place", "is_jewel", "progress", "progress_jewel", "difficulty", "state"}),
                ElementsAre("user 3 77:2:1 0 1 0 3x3 active", "user 2 77:1:0 1 2 1 3x3 active",
                            "user 1 77:0:1 1 3 2 3x3 active"));
    Heard.clear();

    // The shared corner is the last cell missing from both jewels, so one move credits two. The
    // jewel that fills the stage is announced after the stage and the field, and marked with a
    // "+".
    EXPECT_TRUE(progress.MakePlayerMove({0, 0}));
    EXPECT_THAT(TakeHeard(), ElementsAre("cell", "jewel32", "stage", "field", "jewel22+"));
    EXPECT_THAT(Reports("lo_", {"name", "level_id", "stage", "step"}),
                ElementsAre("lo_progress", "lo_stage_finish 1", "lo_level_finish 77 1", "lo_onboarding 5",
                            "lo_level_start 2 1"));
    EXPECT_EQ(Data().Member(PlayerId).JewelsFound, 2u);
    // The count for the field starts again from 0, while the total keeps the 4 moves.
    EXPECT_EQ(Data().CurrencySpent, 0u);
    EXPECT_EQ(Data().CurrencySpentTotal, 4u);
    EXPECT_FALSE(progress.MakePlayerMove({0, 0})) << "no move is left";
    EXPECT_THAT(Heard, IsEmpty());
}

TEST_F(TeamGoalEventTest, AStoredFieldIsMendedWhenItIsResumed) {
    Plan({});
    LayOut(2, {{11, 0, 0}, {11, 1, 1}});
    // Opens the cell behind the progress controller's back, as if the game had stopped before
    // crediting the jewel. On resuming, that jewel is taken off the field.
    Data().Progress->SetFieldValue({0, 0}, TeamGoalEventLevelProgressDataModel::Open);
    Running()->SaveProgress();
    Restart();
    EXPECT_THAT(Data().Progress->Jewels, ElementsAre(TeamGoalJewelDataModel{11, 1, 1})) << "it lay open, uncounted";

    // No field can have this size, so the stored one is given up for the level that the sequence
    // asks for.
    Data().Progress->FieldSize = 70000;
    Running()->SaveProgress();
    Restart();
    EXPECT_EQ(Data().Progress->Id, Running()->Progress().GetActualLevelId());
}

TEST_F(TeamGoalEventTest, KilledDuringTheLastMoveItIsWonOnceAndPaidOnce) {
    Plan({});
    LeaveLastJewel(11);
    const auto move = [] { Running()->Progress().MakePlayerMove({0, 0}); };
    // The game is killed one save later each time, on the state that the last kill left behind. As
    // long as the win is not stored, the balance is still FirstMoves and the same move can be made
    // again. The loop ends with a stored win or with a move that no kill interrupted.
    for (int saves = 1; tests::KillAfterSaves(Game, saves, move); ++saves) {
        AwaitEvent();
        if (Running()->IsWon()) break;
        EXPECT_EQ(Data().Currency, FirstMoves) << "the move is offered again after save " << saves;
    }
    EXPECT_TRUE(Running()->IsWon());
    EXPECT_THAT(WonAwards(), SizeIs(1));
}

// ---- Team-mates ----

TEST_F(TeamGoalEventTest, TeamMatesDigWhileTheGameIsClosedAndWaitForABusyScreen) {
    LayOut(9, {{13, 6, 6}, {13, 0, 0}});
    Running()->Progress().MakePlayerMove({7, 7});
    // The first two moves are overdue and made on the restart, the one at 20 is seen live, and
    // those from 22 to 25 fall into the time when the screen holds them back.
    Plan({-20, -10, 20, 22, 23, 24, 25});
    Sent.Take();
    Restart();
    EXPECT_THAT(Reports("lo_progress", {"object", "is_jewel", "count"}), ElementsAre("2 1 11", "2 1 11"));

    Listen();
    Game.Expect(
        "a team-mate's move", [&] { return !Heard.empty(); }, 60 * 20);
    Screen.IsAnimating = true;
    Game.Seconds(3);
    // Swaps one obstacle for the other: the screen no longer animates but is not ready. Either of
    // them alone keeps the moves waiting, so one "cell" is all that is heard.
    Screen.IsAnimating = Screen.IsReady = false;
    Game.Seconds(3);
    EXPECT_THAT(TakeHeard(), ElementsAre("cell"));
    Game.KillAndRestart();
    AwaitEvent();
    // The player opened one cell, the overdue moves two, the live one a third for the team, and
    // the four that waited the rest: eight are open and one is left.
    EXPECT_EQ(Data().Progress->ClosedCells({13, 6, 6}).size(), 1u) << "the waiting moves were made, on the same jewel";
    EXPECT_EQ(PlannedMoves(), 0u);

    Plan({15});
    Restart();
    Listen();
    // The sample screen is still not ready from before, so the move due at 15 seconds waits. It is
    // made within 0.6 seconds of the screen becoming ready.
    Game.Seconds(16);
    Screen.IsReady = true;
    Game.Seconds(0.6);
    EXPECT_THAT(Heard, ElementsAre("cell", "jewel13"));
    // The leaderboard ends with the leader, so back() is the first place.
    const auto first = TeamGoalEventUiDataProvider::Leaderboard(Data()).back();
    EXPECT_EQ(first.Id, 2u);
    EXPECT_EQ(first.PlaceRuntime, TeamGoalPlayerPlace::First);
}

// Both moves are due before the finish but held back by the animation. At the timeout they are
// forced through, which the "!" marks, and the event ends as a win. The first already takes the
// last jewel, so only one cell is heard. The screen that was passed over is refreshed once.
TEST_F(TeamGoalEventTest, AMoveThatWaitedForTheScreenStillWinsAtTheTimeout) {
    Game.SetDate(FromUnixTimestamp(Running()->FinishDate() - 15));
    Plan({12, 13});
    LeaveLastJewel(11);
    Restart();
    Listen();
    Screen.IsAnimating = true;
    Game.Expect("the finish", [] { return Running()->IsFinished(); });
    Screen.IsAnimating = false;
    Game.Seconds(1);
    EXPECT_THAT(Heard, ElementsAre("cell!", "stage!", "complete", "jewel11+!"));
    EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("win"));
    EXPECT_EQ(Screen.Refreshes, 1);
    EXPECT_THAT(WonAwards(), SizeIs(1));
}

TEST_F(TeamGoalEventTest, AGoalThatIsReachedInTimeIsWonThoughTheGameIsClosed) {
    const DateTime finish = FromUnixTimestamp(Running()->FinishDate());
    // Set before Plan, which counts from the current time: the moves fall 3 seconds before the
    // finish and 1 second after it.
    Game.SetDate(finish.AddSeconds(-15));
    Plan({12, 16});
    LeaveLastJewel(11);
    Game.SetDate(finish.AddHours(3));
    Game.KillAndRestart();
    // There may be no running event yet while the game starts, so that is checked first.
    Game.Expect("the win", [] { return Running() && Running()->IsWon(); });
    EXPECT_THAT(WonAwards(), SizeIs(1));
    EXPECT_EQ(PlannedMoves(), 1u) << "one was planned for after the finish";
    Game.Expect("its popup", [] { return Running()->HasFlag(events::EventFlag::FinishPopupShown); });
}

// The team reaches the goal 3 seconds before the finish, but the game is started again only five
// days later. The test asks for the award alone and not for the event.
TEST_F(TeamGoalEventTest, ItsAwardWaitsHoweverLateThePlayerComesBack) {
    const DateTime finish = FromUnixTimestamp(Running()->FinishDate());
    Game.SetDate(finish.AddSeconds(-15));
    Plan({12});
    LeaveLastJewel(11);
    Game.SetDate(finish.AddDays(5));
    Game.KillAndRestart();
    Game.Expect("the services", desktop::HaveServicesStarted);
    EXPECT_THAT(WonAwards(), SizeIs(1));
}

// The same as above without a restart: the game stays in memory while five days are skipped, and
// the win has to be worked out on coming back.
TEST_F(TeamGoalEventTest, ItsAwardWaitsAlsoWhileTheGameSleepsInTheBackgroundForDays) {
    Game.SetDate(FromUnixTimestamp(Running()->FinishDate() - 15));
    Plan({12});
    LeaveLastJewel(11);
    Restart();
    Game.Take({"leave"});
    Game.Skip(5 * 24 * 3600);
    Game.Take({"come-back", "wait=1"});
    EXPECT_THAT(WonAwards(), SizeIs(1));
}

// The planned move is due one second after the finish, so it is not made and the event ends by
// timeout without an award, although a single dig would have won.
TEST_F(TeamGoalEventTest, AfterTheTimeoutNobodyDigsAndOnlyOnePictureStillPays) {
    Game.SetDate(FromUnixTimestamp(Running()->FinishDate() - 15));
    Plan({16});
    LeaveLastJewel(11);
    Restart();
    Listen();
    Game.Take({"leave"});
    Game.Skip(3600);
    Game.Take({"come-back", "wait=1"});
    EXPECT_EQ(Running()->Meta().FinishReason, events::FinishReason::Timeout);
    EXPECT_FALSE(Running()->Progress().MakePlayerMove({0, 0}));
    EXPECT_THAT(Heard, IsEmpty());
    EXPECT_THAT(WonAwards(), IsEmpty());

    events::MainLevel daily;
    daily.Mode = 1;
    // Two pictures are reported but only 8 moves are added in all, so the second one pays nothing.
    for (int time = 0; time < 2; ++time) Type().OnMainLevel(daily);
    EXPECT_EQ(Data().Currency, FirstMoves + 8);
}

// With a minute left, nearly all the time of the event has passed, and the restart catches up with
// every planned move. The team alone has to pass the first stage but not reach the goal.
TEST_F(TeamGoalEventTest, TheTeamNeedsThePlayerButNotMuch) {
    Game.SetDate(FromUnixTimestamp(Running()->FinishDate() - 60));
    Restart();
    EXPECT_EQ(PlannedMoves(), 0u);
    EXPECT_GE(Data().CurrentStageIndex, 1u);
    EXPECT_FALSE(Running()->IsComplete());
    // The player digs as blindly as they do, with the moves of five pictures a day.
    for (int move = 0; move < 7 * 5 * 6; ++move) Running()->Progress().OnBotsMakesMove(PlayerId, true);
    EXPECT_TRUE(Running()->IsWon());
}

// ---- The win screen ----

TEST_F(TeamGoalEventTest, ItsWalletWaitsForTheUnlockAndReportsAnEmptyBoost) {
    // Levels 4 and 6 belong to the sample lock. A picture finished before it is reached earns
    // nothing.
    events::SubControllerPublicApi& api = events::EventsController::Instance()->PublicApi();
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*Running(), 4, 6);
    const events::AnyLevelResult half{.Income = {.RewardCoefficient = 0.5f}};
    Type().OnMainLevel({.Result = half});
    EXPECT_EQ(Data().Currency, FirstMoves);

    Running()->Gradual().MarkValueShown();
    lock->Reach(6);
    // A coefficient of 0.5 turns the 6 moves of a picture into 3. They are earned at once, but the
    // wallet is listed only after the unlock has been shown.
    Type().OnMainLevel({.Result = half});
    EXPECT_THAT(api.Ui.GetWalletsList(0), IsEmpty());
    Running()->Gradual().MarkUnlockShown(false);
    const auto wallet = api.Ui.GetWalletsList(0).at(0)->Data;
    EXPECT_EQ(std::pair(wallet->StartAmount, wallet->Amount), std::pair(12, 3));

    Sent.Take();
    // Of 3 moves at 2.5, which make 7.5, the 3 are already paid and 5 are added, from 15 to 20.
    // Multipliers of 1 and below add nothing and take nothing back, but are still reported with 0.
    for (float multiplier : {1.0f, 0.5f, 2.5f}) {
        wallet->RewardedMultiplier = multiplier;
        wallet->WalletCollectReward(*wallet);
    }
    EXPECT_THAT(Reports("lo_currency_got", {"value", "currency_count"}), ElementsAre("0 15", "0 15", "5 20"));
}

TEST_F(TeamGoalEventTest, ATapOnTheLockedPromoCardCountsButOpensNothing) {
    auto* widgets = Type().GetFeature<events::IEventTypeFeatureWinScreenWidgets>();
    widgets->SetupWidgetLogic({{.WidgetProviderMode = ui::cards::WidgetProviderMode::ForcePromo}});
    const auto lock = std::make_shared<tests::SampleLock>();
    lock->Lock(*Running(), 4, 6);
    const events::WidgetCards cards = widgets->GetWidgetsList(0);
    // The cast to a reference throws if the card is of another type, so a wrong widget fails the
    // test here. The card list has to outlive this reference.
    auto& card = dynamic_cast<ui::cards::JexoBaseWidgetData&>(*cards.at(0)->Data);
    EXPECT_EQ(card.ButtonData->Text, "To the mine");
    Sent.Take();
    card.AnalyticsData->WidgetShow(card);
    card.ButtonData->Click(card);
    EXPECT_THAT(Reports("lo_", {"name", "action", "type", "state", "currency_count", "value", "step"}),
                ElementsAre("lo_widget promo active 12", "lo_widget_action open promo active 12", "lo_onboarding 1b"));
}

// The ad is shortened to a second so that the wait for the 5 moves stays short.
TEST_F(TeamGoalEventTest, AVideoBuysMoves) {
    host::DesktopHost::Running().GetDevice().Settings().Ads.Seconds = 1;
    Game.Take({"screen=gallery_screen", "for=TeamGoalBanner", "wait=2", "picture=banner"});
    Type().Rewarded().GetReward(*Running(), {});
    Game.Take({"reads=Counter:+5", "picture=video", "tap=Watch"});
    Game.Expect("the moves", [] { return Data().Currency == FirstMoves + 5; });
    EXPECT_THAT(Game.Flaws(), IsEmpty());
}

struct TeamGoalLastFieldTest : TeamGoalTest {
    TeamGoalLastFieldTest() : TeamGoalTest("team-goal-last-field") {}
};

// Unlike the tests above, this fixture has no SetUp that waits for the banner, so the test does so
// itself. All jewels but one are dug up without completing the event, and the last one wins it.
TEST_F(TeamGoalLastFieldTest, TheScenarioIsOneFieldFromTheAward) {
    AwaitBanner();
    while (Data().Progress->Jewels.size() > 1) DigUpJewel();
    EXPECT_FALSE(Running()->IsComplete());
    DigUpJewel();
    EXPECT_TRUE(Running()->IsWon());
}

}  // namespace
}  // namespace vellicor::teamgoal
