/*
 * Checks what the open calendar celebrates: a star that flies to the day just solved, and a window
 * for each cup that is still owed. Days are solved before or while the calendar is open, and the
 * tests then step through frames and seconds to catch the moments between animations. While a
 * celebration runs, the calendar takes no input; afterwards it must take input again, even if a
 * step failed or the date changed. A cup that has been collected must not come back after a
 * restart.
 */
#include "liveops/daily/ui/DailyChallengeCupWindow.h"
#include "tests/liveops/daily/ui/CalendarTest.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Opens the calendar as after a win. The corners are what makes a star fly, since empty options
// show none.
const OpenCalendarOptions FromWinScreen{.StarCorners = Corners{Vec2{0.2f, 0.4f}, Vec2{0.8f, 0.6f}}};

// The parameter is the language of the game.
struct CalendarStarTest : CalendarTest, testing::WithParamInterface<const char*> {
    CalendarStarTest() : CalendarTest("phone", GetParam()) {}
};

TEST_P(CalendarStarTest, TheStarLandsInItsDayBeforeTheCalendarTakesInput) {
    SolveDays({2026, 3, 5}, 5);
    OpenCalendar(FromWinScreen);
    // The reference turns empty when the star's node is destroyed, and that is how the loop below
    // notices the end of the flight.
    const Ref<Node> star = Player.WaitFor("FlyingStar");
    EXPECT_EQ(Selected(), "03-05");
    Vec2 lastPlace;
    while (star) {
        ASSERT_FALSE(Day(5).IsShownAsCompleted());
        ASSERT_FALSE(Window().GetSubscribeState());
        // The place is taken before each frame, because after the last one there is no node left
        // to measure.
        lastPlace = Player.Place(star.Get());
        Player.Frame();
    }
    // The star must end within half a cell's width of the day's centre, or it would seem to land
    // on a neighbour.
    EXPECT_LT(Distance(lastPlace, Player.Place(Day(5).GetNode())), Player.Bounds(Day(5).GetNode()).width / 2);
    EXPECT_TRUE(Day(5).IsShownAsCompleted());
    // The selection starts on the solved 5th and moves on to today, the 14th, once the star has
    // landed.
    EXPECT_EQ(Selected(), "03-14");
    Player.Frames(2);
    EXPECT_TRUE(Window().GetSubscribeState());
}

// English and Arabic are written in opposite directions, so the star has to find its day in both
// layouts.
INSTANTIATE_TEST_SUITE_P(, CalendarStarTest, testing::Values("en", "ar"));

TEST_F(CalendarTest, WithoutAWinScreenTheDayHasItsStarAtOnce) {
    SolveDays({2026, 3, 5}, 5);
    OpenCalendar({});
    EXPECT_FALSE(Player.TryFind("FlyingStar"));
    EXPECT_TRUE(Day(5).IsShownAsCompleted());
}

struct TabletCalendarTest : CalendarTest {
    TabletCalendarTest() : CalendarTest("tablet") {}
};

// The solved day lies in December and not in the current month, so a calendar rebuilt by the turn
// would show if it had lost its page.
TEST_F(TabletCalendarTest, ATurnOfTheScreenEndsTheFlightAndKeepsThePage) {
    // Otherwise the calendar keeps the screen from turning.
    const_cast<DailyChallengeInitializationData&>(Daily().InitializationData()).EnabledAutorotation = false;
    SolveDays({2025, 12, 24}, 24);
    OpenCalendar(FromWinScreen);
    // Stops in the middle of the flight, which the next line makes sure of.
    Player.Seconds(0.7);
    ASSERT_TRUE(Player.TryFind("FlyingStar"));
    const Vec2 screen = Player.ScreenSize();
    Player.Turn();
    Player.Frames(5);
    EXPECT_FALSE(Player.TryFind("FlyingStar"));
    EXPECT_TRUE(Day(24).IsShownAsCompleted());
    EXPECT_TRUE(Window().GetSubscribeState());
    EXPECT_EQ(OpeningPage(), "2025-12");
    // After the turn the page is as wide as the screen was high, and it begins at the left edge
    // instead of resting between two pages.
    EXPECT_NEAR(Player.Bounds(Page().GetNode()).width, screen.y, 0.5);
    EXPECT_NEAR(Player.Bounds(Page().GetNode()).x, 0, 0.5);
}

TEST_F(CalendarTest, AStarThatFailsLeavesTheCalendarUsable) {
    ExpectLogged("empty reference");
    SolveDays({2026, 3, 5}, 5);
    OpenCalendar(FromWinScreen);
    // Takes the star's node away in flight. The error is logged, and the calendar must still
    // finish the day and let the player leave.
    Player.WaitFor("FlyingStar")->Destroy();
    Player.Seconds(1.5);
    EXPECT_TRUE(Day(5).IsShownAsCompleted());
    Player.Back();
    Player.WaitForScreen("gallery_screen");
}

struct CalendarCupsTest : CalendarTest {
    // December is solved in full, while for February the 17th alone is enough, as the fixture has
    // its other days solved already. Both cups are therefore owed before the calendar opens.
    CalendarCupsTest() {
        SolveDays({2025, 12, 1}, 31);
        SolveDays({2026, 2, 17}, 17);
    }
    // Presses whatever could lead away from the calendar, in every frame until the next cup's window is there.
    void FidgetUntilCupWindow() {
        // The place of the button is read once in advance, so the taps go to that spot whether or
        // not the button reacts.
        const Vec2 play = Player.Place(Window().PlayButton().GetNode());
        for (int round = 0; TopScreen() != "dc_get_award"; ++round) {
            ASSERT_EQ(TopScreen(), "dc_calendar");
            // Ends the loop if no window ever comes. A failed assertion leaves just this helper,
            // not the test that called it.
            ASSERT_LT(round, 300);
            round % 2 ? Player.Tap(play) : Player.Back();
        }
    }
    // The window ignores the player for its first second, so the tap comes after 1.2 seconds.
    void Collect() {
        Player.Seconds(1.2);
        Player.Tap("Collect");
    }
};

TEST_F(CalendarCupsTest, OwedCupsComeOnceEachTheLatestFirstAndNothingInterruptsThem) {
    OpenCalendar();
    FidgetUntilCupWindow();
    Player.Seconds(0.5);
    // Half a second is too early, so neither Back nor the button may close the window.
    Player.Back();
    Player.Tap("Collect");
    ASSERT_EQ(TopScreen(), "dc_get_award") << "it stays for its first second";
    EXPECT_TRUE(Player.TryFind("You finished every picture of February 2026."));
    // The cup on the calendar page stays hidden while the window shows it, so it is not seen
    // twice.
    EXPECT_FALSE(Cup().GetNode()->ActiveSelf());
    Collect();

    FidgetUntilCupWindow();
    Player.Seconds(1.2);
    EXPECT_TRUE(Player.TryFind("You finished every picture of December 2025."));
    // After the first second, Back collects the cup just as the button does.
    Player.Back();
    Player.Seconds(0.3);
    EXPECT_TRUE(Window().GetSubscribeState());
    EXPECT_TRUE(Cup().IsActive());
    EXPECT_EQ(Cup().GetColor(), ThemeColor(DailyThemeColorKey::cup_unlocked));
    // February comes before December, and month_diff is counted from March 2026, which gives -1
    // and -3.
    EXPECT_THAT(Sent.Take("dc_calendar_cupGot"),
                ElementsAre(HasSubstr(R"("count":"2","month_diff":"-1","month":"2026_02")"),
                            HasSubstr(R"("count":"3","month_diff":"-3","month":"2025_12")")));
    // No level was requested, so none of the taps on Play got through during the celebration.
    EXPECT_EQ(Daily().LastRequestedLevelDate, DateTime());

    Player.KillAndRestart();
    WaitForGallery();
    OpenCalendar();
    Player.Seconds(3);
    EXPECT_EQ(TopScreen(), "dc_calendar");
    EXPECT_THAT(Sent.Take("dc_calendar_cupGot"), IsEmpty());
}

TEST_F(CalendarCupsTest, ACupThatFailsLeavesTheOthersAndTheWayBack) {
    ExpectLogged("a broken feature");
    // Makes the award of February fail inside a listener, while December's goes through. The error
    // must not end the whole queue.
    ProgressStore().UpdateAwardState.AddCall(&Daily(), [](const DailyChallengeMonthDataModel&, const DateTime& month) {
        if (month.Month() == 2) throw std::runtime_error("a broken feature");
    });
    OpenCalendar();
    Player.WaitForScreen("dc_get_award");
    Player.Seconds(1);
    EXPECT_TRUE(Player.TryFind("You finished every picture of December 2025."));
    Collect();
    Player.Seconds(0.5);
    Player.Back();
    Player.WaitForScreen("gallery_screen");
}

TEST_F(CalendarTest, ACupWindowThatFailsClosesAgain) {
    ExpectLogged("empty reference");
    OpenAndSettle();
    Windows().Open<DailyChallengeCupWindow>(DailyChallengeCupWindowSettings{{2026, 3, 1}}, true);
    // The title is destroyed right after the window opens, so its animation finds an empty
    // reference. The window must then close itself instead of staying on top of the calendar.
    App().GetScenes().Find<DailyChallengeCupWindow>()->GetNode()->Find("Content/Title")->Destroy();
    Player.Seconds(1);
    EXPECT_EQ(TopScreen(), "dc_calendar");
    Player.Back();
    Player.WaitForScreen("gallery_screen");
}

TEST_F(CalendarCupsTest, MidnightDuringTheCelebrationLosesAndDoublesNoCup) {
    OpenCalendar();
    Player.Seconds(0.6);
    // The date changes while the cups are still being celebrated. The calendar has to take up the
    // new day without dropping the queue or starting it again.
    Player.SetDate({2026, 3, 15});
    for (int cup = 0; cup < 2; ++cup) {
        Player.WaitForScreen("dc_get_award");
        Collect();
        Player.Frames(2);
    }
    Player.Seconds(3);
    EXPECT_EQ(Sent.Take("dc_calendar_cupGot").size(), 2);
    EXPECT_TRUE(Window().GetSubscribeState());
    // Slide 3 is March, where the new day must be the selected one.
    Window().Pager().MoveToCurrentSlide(3);
    Player.Seconds(0.3);
    EXPECT_EQ(Selected(), "03-15");
}

TEST_F(CalendarTest, AMonthThatIsCompletedUnderTheOpenCalendarGetsItsCup) {
    OpenAndSettle();
    // The month is won while the calendar is already open, so the cup must follow from this report
    // and not from opening the calendar.
    SolveDays({2026, 2, 17}, 17);
    Player.WaitForScreen("dc_get_award");
    EXPECT_TRUE(Day(17).IsShownAsCompleted());
}

TEST_F(CalendarTest, WithoutDurationsTheCupIsInPlaceAtOnce) {
    OpenAndSettle();
    // With the last four settings at zero, the picture must lie exactly on its place after a few
    // frames, and Back must work without the usual second of waiting.
    Windows().Open<DailyChallengeCupWindow>(DailyChallengeCupWindowSettings{{2026, 3, 1}, {}, {}, {}, 0, 0, 0, 0},
                                            true);
    Player.Frames(3);
    EXPECT_EQ(Player.Bounds(Player.Find("Place/Picture")), Player.Bounds(Player.Find("Stage/Place")));
    Player.Back();
    EXPECT_EQ(TopScreen(), "dc_calendar");
}

TEST_F(CalendarTest, TheTutorialComesOnceAndBeforeAnAutomaticPlay) {
    ProgressStore().Data().IsTutorialShown = false;
    // Play would be pressed automatically here, but the tutorial has to be finished first.
    OpenCalendar({.ResetSelectedMonth = true, .AutoClickPlay = true});
    Player.WaitForScreen("dc_tutorial");
    Player.Seconds(0.6);
    // Back must not skip the tutorial, whose first button is still there afterwards.
    Player.Back();
    for (const char* button : {"Continue", "Continue", "OK"}) {
        // Checked before each press, so the level cannot have been requested before the final OK.
        EXPECT_EQ(Daily().LastRequestedLevelDate, DateTime());
        Player.Tap(button);
        Player.Seconds(0.4);
    }
    Player.WaitForScreen("game_screen");
    EXPECT_EQ(Sent.Take("dc_calendar_info_show").size(), 1);
    // The kill shows that the tutorial's flag was saved and not just held in memory.
    Player.KillAndRestart();
    WaitForGallery();
    EXPECT_TRUE(ProgressStore().Data().IsTutorialShown);
}

}  // namespace

}  // namespace vellicor::daily
