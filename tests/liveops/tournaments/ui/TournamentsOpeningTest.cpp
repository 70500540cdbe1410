// What a tap on the tournament opens, and the calibration and loading screens.

#include "liveops/tournaments/calibration/TournamentsCalibrationScreenController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/liveops/tournaments/ui/TournamentsUiTest.h"
#include "ui/windows/core/UiSceneSettings.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;

// Open returns what the call itself reported, while Top() tells which window is in front once
// everything has settled. The tests compare the two: Gallery on top means that nothing was opened.
struct TournamentsOpeningTest : TournamentsUiTest {
    static constexpr const char* Calibration = "tournaments_calibration";
    static constexpr const char* Loading = "jexo_loading_screen";

    bool Open() {
        // Taken before the wait, so true means that an opening was started, not that it succeeded.
        const bool isStarted = Screen().OpenCurrentTournamentInfoScreen({}, "test", false, false);
        Wait();
        return isStarted;
    }
    void PassTutorial() {
        for (const char* button : {"Next", "Next", "OK"}) Press(button);
    }
    // The tutorial covers the first screen that opens, so tests about something else get it out of
    // the way here. Its events are thrown away as well, which lets the reports of the test start
    // empty.
    void SeeTutorialBeforehand() {
        Screen().ShowTutorialPopUp();
        Wait();
        PassTutorial();
        Sent.Take();
    }
};

TEST_F(TournamentsOpeningTest, TheTournamentsStateDecidesWhatOpens) {
    // Builds a new record at each call, so a change made for one case doesn't leak into another.
    const auto changed = [&](auto change) {
        const Record record = Standings(20);
        change(*record->Info());
        return record;
    };
    // The end lies one minute after the start and so already in the past. The result is still
    // missing, which is why this record leads to the loading screen and not to the leaderboards.
    const Record over = changed([&](auto& info) { info.EndTime = Start + Minute; });
    const struct {
        const char* Name;
        Record Tournament;
        bool IsOnline;
        std::string Opens;
    } cases[] = {
        {"placed", Standings(20), true, "tournaments_leaderboards"},
        {"calibrating", Calibrating(2), true, Calibration},
        {"placed, but without rows", Calibrating(0), true, Loading},
        {"first visit offline", Standings(20), false, "tournaments_no_internet_pop_up"},
        {"over, without its result", over, true, Loading},
        {"over, and offline", over, false, "tournaments_no_internet_pop_up"},
        {"not begun", changed([&](auto& info) { info.StartTime = Start + 2 * Hour; }), true, Gallery},
        {"silent", changed([](auto& info) { info.IsSilent = true; }), true, Gallery},
    };
    Begin(Standings(20));
    SeeTutorialBeforehand();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        // The connection is switched after the tournament has begun and restored before the window
        // is closed, so the offline cases differ from the others just while something opens.
        Begin(c.Tournament);
        SetOnline(c.IsOnline);
        EXPECT_EQ(Open(), c.Opens != Gallery);
        EXPECT_EQ(Top(), c.Opens);
        SetOnline(true);
        if (c.Opens != Gallery) Press("");
        EXPECT_EQ(Top(), Gallery);
        // Closing has to clear this state too, not just the window; the next case relies on it.
        EXPECT_FALSE(Screen().IsOnTournamentsScreen());
    }
}

TEST_F(TournamentsOpeningTest, AScreenThatFailsToOpenDoesNotBlockTheNextOne) {
    Begin(Calibrating(2));
    // The settings are taken out of the windows manager and replaced by empty ones in the bundle,
    // so the first opening can't find its prefab. The originals are kept in "windows" and put back
    // for the second attempt.
    Module->UiController->WindowsManager()->RemoveSceneSettings(Screen().Bundle()->UiScreenSettings);
    const auto windows = std::exchange(Screen().Bundle()->UiScreenSettings, std::make_shared<ui::UiSceneSettings>());
    ExpectLogged("No prefab of type");
    Open();
    Screen().Bundle()->UiScreenSettings = windows;
    Open();
    EXPECT_EQ(Reports().at(0), "tr_calibration");

    // The second attempt left the tutorial in front, and this call must not put another window
    // over it.
    Open();  // but an open one does
    EXPECT_EQ(Top(), "tournaments_tutorial_popup");
}

TEST_F(TournamentsOpeningTest, OnlyTheLatestParkedPopupIsShownAndOnlyOnce) {
    BeginLocked(Calibrating(1));
    Update(Standings(20));
    EXPECT_EQ(Ui->Parked, TournamentsRequestedPopupType::CalibrationPassed);
    // There is room for one parked popup. The tap on the locked banner replaces the finished
    // calibration, which is not shown later either.
    Screen().OnBannerClicked();
    EXPECT_EQ(Ui->Parked, TournamentsRequestedPopupType::GradualLaunchLocked);

    EXPECT_TRUE(Module->TryShowPendingPopUp(Count(Closings)));
    EXPECT_EQ(Top(), "g_locked_popup");
    EXPECT_EQ(Ui->Parked, std::nullopt);
    EXPECT_FALSE(Module->TryShowPendingPopUp({}));
}

// ---- The calibration ----

TEST_F(TournamentsOpeningTest, TheFirstVisitShowsTheTutorialAndReportsEachStep) {
    Begin(Calibrating(3));
    Open();
    Look("tutorial");
    // The empty name is the back key. On the second page it returns to the first instead of
    // closing the tutorial, so "Next" is needed twice more before "OK".
    for (const char* button : {"Next", "", "Next", "Next", "OK"}) Press(button);
    EXPECT_EQ(Read("Sheet/Description"), "3 pictures to go, then you join a group of players like you.");
    Look("calibration");
    Press("Sheet/Play");
    // The calibration screen was reported before the tutorial, because it opened underneath. It is
    // not reported again when the tutorial goes away.
    Press("Content/Back");
    EXPECT_THAT(Reports(), ElementsAre("tr_calibration", "tr_onboarding1", "tr_onboarding1 continue", "tr_onboarding2",
                                       "tr_onboarding2 back", "tr_onboarding1", "tr_onboarding1 continue",
                                       "tr_onboarding2", "tr_onboarding2 continue", "tr_onboarding3",
                                       "tr_onboarding3 ok", "tr_calibration play", "tr_calibration close"));

    // Two of the three levels are finished, which leaves the "One picture" of the text below.
    Win(3);
    Win(3);
    SetOnline(false);  // only the first visit needs a connection
    Open();
    EXPECT_EQ(Top(), Calibration);
    EXPECT_EQ(Read("Sheet/Description"), "One picture to go, then you join a group of players like you.");
}

TEST_F(TournamentsOpeningTest, TheCountOfLevelsIsHighlighted) {
    Begin(Calibrating(3));
    EXPECT_THAT(TournamentsCalibrationScreenController::GetLabelText(3),
                testing::MatchesRegex("<alpha=#FF><color=#[0-9A-F]{6}>3 pictures to go</color><alpha=#FF>, then .*"));
    // In Arabic the count comes last, on a line of its own. The pattern allows no opening brace,
    // so a placeholder that was left unfilled would fail the test.
    presentation::LocalizationControllerBase::Instance()->SetLanguage("ar");
    EXPECT_THAT(TournamentsCalibrationScreenController::GetLabelText(3),
                testing::MatchesRegex("<alpha=#FF>[^<{]+\n<color=#[0-9A-F]{6}>[^<{]+</color>"));
}

TEST_F(TournamentsOpeningTest, WithoutLevelsLeftTheCalibrationScreenTellsTheOutcomeAndLeaves) {
    const struct {
        bool IsOnline;
        Action ServerDoes;
        std::string Popup;
    } cases[] = {
        {true, [&] { Answer(Standings(3)); }, "tournaments_calibration_finished_pop_up"},
        {true, [&] { Fail(400); }, "tournaments_issue_waiting_results"},
        {false, {}, "tournaments_no_internet_pop_up"},
    };
    Begin(Calibrating(1));
    SeeTutorialBeforehand();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Popup);
        Begin(Calibrating(1));
        // Without this mark the offline case would count as a first visit, and that gets the same
        // popup without going through the calibration screen.
        Current()->Data.SetVisitedTournamentScreen(true);
        Win(3);
        SetOnline(c.IsOnline);
        Open();
        // Runs once the screen is open and waiting. Offline there is nothing to run, since the
        // popup comes without the server.
        Call(c.ServerDoes);
        Look(c.Popup);
        EXPECT_EQ(Top(), c.Popup);
        Press("OK");
        Wait();
        EXPECT_EQ(Top(), Gallery);
        // The outcome has been told, or there is none to tell, so asking for the announcement
        // again has to be refused.
        EXPECT_FALSE(Module->PopUps->ShowPopUp_Internal(PopUpType::CalibrationPassed));
    }
}

TEST_F(TournamentsOpeningTest, AnAnswerThatArrivesUnderTheTutorialWaitsForIt) {
    Begin(Calibrating(1));
    SeeTutorialBeforehand();
    Win(3);
    Open();
    Press("Content/Help");
    // Arrives while the help covers the waiting calibration screen. The news has to stay back
    // until the last page is closed and must not be lost.
    Answer(Standings(3));
    EXPECT_EQ(Top(), "tournaments_tutorial_popup");
    PassTutorial();
    EXPECT_EQ(Top(), "tournaments_calibration_finished_pop_up");
}

TEST_F(TournamentsOpeningTest, ACalibrationDuringAMaintenanceReturnsToWhereItCameFrom) {
    Begin(Calibrating(2));
    SeeTutorialBeforehand();
    BeginMaintenance();
    // The tap comes from the banner, so going back leads to "start"; from the card on the win
    // screen it leads to "win".
    Screen().OnBannerClicked();
    Wait();
    EXPECT_EQ(Top(), Calibration);
    Press("");
    EXPECT_EQ(Ui->ReturnedTo, "start");
}

// ---- The loading screen ----

TEST_F(TournamentsOpeningTest, TheLoadingScreenLeadsOnAndGivesTheAnswersBack) {
    const struct {
        const char* Name;
        Action Happens;
        std::string Opens;
    } cases[] = {
        {"rows", [&] { Answer(Standings(20)); }, "tournaments_leaderboards"},
        {"refusal", [&] { Fail(400); }, "tournaments_issue_waiting_results"},
        {"maintenance", [&] { Fail(503); }, "tournaments_maintenance_popup"},
        {"back key", [&] { Press(""); }, Gallery},
    };
    Begin(Standings(20));
    SeeTutorialBeforehand();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Name);
        // No levels left and no rows yet: the one state that brings up the loading screen with a
        // running tournament.
        Begin(Calibrating(0));
        Open();
        // An assertion, because the steps below answer or refuse exactly this request and make no
        // sense without it.
        ASSERT_EQ(Server->Open.size(), 1u);
        c.Happens();
        Look(std::string("loading-") + c.Name);
        EXPECT_EQ(Top(), c.Opens);
        if (c.Opens != Gallery) Press("");
        EXPECT_EQ(Top(), Gallery);
        // However the screen was left, the next answer has to reach the tournament again. After
        // the back key the first request was never answered, and the 40 must still arrive.
        Update(Standings(40));
        EXPECT_EQ(Current()->GetCalibratedScore(), 40);
    }
}

}  // namespace
}  // namespace vellicor::tournaments
