/*
 * Drives the daily calendar through a simulated player and checks which day is selected, how pages
 * turn, what a day shows and which events are sent. The tests begin in the gallery, where the
 * fixture leaves them, and open the calendar with OpenAndSettle. They then read the focused page
 * through Page, Day and Selected, which look it up anew at the time of the call, so Day(3) means
 * another date once a page has turned. Sent.Take hands over the events gathered so far, so a later
 * Take sees just what came after it.
 */
#include "app/navigation/IProfileScreen.h"
#include "tests/liveops/daily/ui/CalendarTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/ReplaceService.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// In March the 14th is the latest day left and in February the 17th. January is solved throughout,
// so its last day is selected instead. A locked day must leave the selection where it was.
TEST_F(CalendarTest, SelectsTheLatestDayThatIsLeftAndPlaysWhicheverThePlayerPicks) {
    OpenAndSettle();
    EXPECT_EQ(Selected(), "03-14");
    EXPECT_FLOAT_EQ(Day(10).GetInChildren<ui::ProgressRing>()->Fill->FillAmount(), 0.6f);
    Player.Tap(Player.Place(Day(15).GetNode()));
    EXPECT_EQ(Selected(), "03-14") << "tomorrow is locked";

    Turn("Previous");
    EXPECT_EQ(Selected(), "02-17");
    // February 2026 has 28 days, yet the page still holds a 29th cell. It has to be inactive
    // rather than absent, or Day(29) could not reach it.
    EXPECT_FALSE(Day(29).IsActive());
    Turn("Previous");
    EXPECT_EQ(Selected(), "01-31") << "nothing is left of January";
    Turn("Next");

    // The 3rd is solved and the 17th is not. Tapping one after the other shows that the single
    // selection frame moves over and that the day left behind gives up its selected state.
    Player.Tap(Player.Place(Day(3).GetNode()));
    Player.Tap(Player.Place(Day(17).GetNode()));
    EXPECT_FALSE(Day(3).IsSelected());
    EXPECT_TRUE(Player.Find("Selection")->IsInside(Day(17).GetNode()));
    Player.Tap("Play/Button");
    // The requested date must be the day picked on the February page, not today's.
    EXPECT_EQ(Daily().LastRequestedLevelDate, DateTime(2026, 2, 17));
    EXPECT_THAT(Sent.Take("dc_calendar_play"), ElementsAre(HasSubstr(R"("source":"calendar")")));
    Player.WaitForScreen("game_screen");
}

TEST_F(CalendarTest, ComesBackIfTheTabThatWasTappedDoesNotOpen) {
    struct ClosedProfile : app::IProfileScreen {
        int Taps = 0;
        // The first tap gets false and the second an exception, so one object covers both ways in
        // which opening can fail.
        bool Open() override { return ++Taps == 1 ? false : throw std::runtime_error("no profile"); }
    };
    ExpectLogged("no profile");
    tests::ReplaceService<app::IProfileScreen>(std::make_shared<ClosedProfile>());
    OpenAndSettle();
    // Turning back and then forward proves that the calendar still takes input after the failure.
    // It also leaves March in focus, so the second round starts where the first did.
    for (int tap = 0; tap < 2; ++tap) {
        Player.Tap("Me");
        Player.Seconds(1);
        Turn("Previous");
        EXPECT_EQ(Selected(), "02-17");
        Turn("Next");
    }
    Player.Tap("Play/Button");
    Player.WaitForScreen("game_screen");
}

// Stored progress of 0.999 would look like a full circle, so the ring stops at 0.975. The 13th is
// unsolved as well but has no ring, so a missing ring does not by itself mean a solved day.
TEST_F(CalendarTest, ARingIsNeverClosedBeforeItsDayIsSolved) {
    ProgressStore().UpdateProgressForDay({2026, 3, 5}, 0.999f);
    OpenAndSettle();
    EXPECT_FLOAT_EQ(Day(5).GetInChildren<ui::ProgressRing>()->Fill->FillAmount(), 0.975f);
    EXPECT_FALSE(Day(5).IsShownAsCompleted());
    EXPECT_FALSE(Day(13).GetInChildren<ui::ProgressRing>());
}

TEST_F(CalendarTest, ASwipeOfAnyLengthMovesOnePageAndOnlyThatPageHoldsItsCup) {
    OpenAndSettle();
    EXPECT_THAT(Sent.Take("dc_calendar_month_show"), ElementsAre(HasSubstr(R"("2026_03","by":"show_calendar")")));
    const std::shared_ptr<Sprite> marchCup = Cup().GetSprite();
    // Drags between two fractions of the screen's width at a fixed height, waits for the page to
    // come to rest at the left edge, and returns the number of the month now in focus.
    const auto swipe = [&](float from, float to) {
        Player.Drag(Player.ScreenSize() * Vec2{from, 0.45f}, Player.ScreenSize() * Vec2{to, 0.45f});
        Player.Seconds(0.4);
        EXPECT_NEAR(Player.Bounds(Page().GetNode()).x, 0, 0.5);
        return Page().Month().MonthDate.Month();
    };
    // A drag to the left asks for the month after March. There is none, so the page springs back
    // and no month is reported.
    EXPECT_EQ(swipe(0.9f, 0.1f), 3);
    EXPECT_FALSE(Player.TryFind("Top/Next"));
    EXPECT_THAT(Sent.Take("dc_calendar_month_show"), IsEmpty());

    // A drag over 15% of the width is enough to turn a page, and one over 96% still turns just
    // one.
    EXPECT_EQ(swipe(0.4f, 0.55f), 2);
    EXPECT_EQ(swipe(0.02f, 0.98f), 1);
    EXPECT_THAT(Sent.Take("dc_calendar_month_show"),
                ElementsAre(HasSubstr(R"("2026_02","by":"swipe")"), HasSubstr(R"("2026_01","by":"swipe")")));
    EXPECT_EQ(OpeningPage(), "2026-01");
    EXPECT_THAT(Cup().GetSprite()->Name(), HasSubstr("01-snow"));
    // The shared pointer taken earlier lets the test ask about the sprite after its page has lost
    // focus. The cup's picture has to be released by then, and January's likewise once the
    // calendar is left.
    EXPECT_TRUE(marchCup->IsDestroyed());

    const std::shared_ptr<Sprite> januaryCup = Cup().GetSprite();
    Player.Tap("Pictures");
    Player.WaitForScreen("gallery_screen");
    EXPECT_TRUE(januaryCup->IsDestroyed());
}

TEST_F(CalendarTest, WithALimitOnlyTheLatestMonthsCanBeReached) {
    OpenAndSettle();
    Window().Pager().EnableMaxMonthsCount = true;
    Window().Pager().MaxMonthsCount = 2;
    // The limit is set on a pager that is already open, so the change of data is announced to make
    // it take effect. Two months leave March and February.
    CalendarData().CalendarDataChanged();
    Player.Seconds(0.5);
    Turn("Previous");
    EXPECT_FALSE(Player.TryFind("Top/Previous"));

    // The finger is held down here on purpose: January must not even peek in during the drag, and
    // letting go must return to February.
    Player.Press(Player.ScreenSize() * Vec2{0.1f, 0.45f});
    Player.MoveTo(Player.ScreenSize() * Vec2{0.9f, 0.45f});
    EXPECT_FALSE(Player.TryFind("January 2026"));
    Player.Release();
    Player.Seconds(0.4);
    EXPECT_EQ(OpeningPage(), "2026-02");
}

TEST_F(CalendarTest, MidnightAtAMonthsEndBringsTheNextPage) {
    // 2028 is a leap year, so at 23:00 on 28 February the 29th exists and is still locked. The
    // first midnight unlocks it on the same page, and the second needs the page of March. The
    // window must stay subscribed through both.
    Player.SetDate({2028, 2, 28, 23});
    Player.Frames(20);
    OpenAndSettle();
    EXPECT_TRUE(Day(29).IsLocked());
    for (const auto& [date, selected] : {std::pair{DateTime(2028, 2, 29), "02-29"}, {DateTime(2028, 3, 1), "03-01"}}) {
        Player.SetDate(date);
        Player.Seconds(0.5);
        EXPECT_EQ(Selected(), selected);
        EXPECT_TRUE(Window().GetSubscribeState());
    }
    EXPECT_TRUE(Player.TryFind("March 2028"));
    Player.Back();
    Player.WaitForScreen("gallery_screen");
}

// March 2026 begins on a Sunday.
struct CalendarGridCase {
    // ColumnOfFirst is the index of the 1st's column among the weekday names, and Rows follows
    // from it. With the 1st in column 0, 31 days fill 5 rows; in column 6, the last day has index
    // 6 + 30 = 36, which lies in the sixth row.
    const char *Device, *Language;
    int ColumnOfFirst, Rows;
    bool IsMirrored;
};
// Device and language go through the constructor because the base class starts the player there,
// before a test body could change them.
struct CalendarGridTest : CalendarTest, testing::WithParamInterface<CalendarGridCase> {
    CalendarGridTest() : CalendarTest(GetParam().Device, GetParam().Language) {}
};

TEST_P(CalendarGridTest, DaysStandUnderTheirWeekdaysAndAboveTheButton) {
    OpenAndSettle();
    const Node& weekdays = *Page().GetNode()->Find("Calendar/Weekdays");
    const std::vector<Text*> names = weekdays.GetAllInChildren<Text>();
    std::set<int> rows;
    for (int day = 1; day <= 31; ++day) {
        const Vec2 place = Player.Place(Day(day).GetNode());
        // With the 1st in column 6, the 9th gives (6 + 9 - 1) % 7 = 0 and so belongs under the
        // first name.
        EXPECT_NEAR(place.x, Player.Place(names[(GetParam().ColumnOfFirst + day - 1) % 7]->GetNode()).x, 0.5);
        // A layout mirrored by a negative scale could put the cells in the right places and still
        // draw their digits backwards.
        EXPECT_GT(Day(day).GetNode()->WorldScale().x, 0);
        rows.insert(static_cast<int>(std::lround(place.y)));
    }
    EXPECT_EQ(std::ssize(rows), GetParam().Rows);
    EXPECT_EQ(names[GetParam().ColumnOfFirst]->GetText(), Shaped(Localized("dc_short_1")));
    // The 2nd and 3rd share a row in all three cases. The 1st would not do, because in the German
    // case it ends the row above.
    EXPECT_EQ(Player.Place(Day(3).GetNode()).x < Player.Place(Day(2).GetNode()).x, GetParam().IsMirrored);
    const Area button = Player.Bounds(Player.Find("Play/Button"));
    EXPECT_GT(Player.Bounds(Day(31).GetNode()).y, button.MaxY());
    EXPECT_GT(button.y, Player.Bounds(Player.Find("TabBar/Bar")).MaxY());
}

INSTANTIATE_TEST_SUITE_P(, CalendarGridTest,
                         testing::Values(CalendarGridCase{"phone", "en", 0, 5, false},
                                         CalendarGridCase{"phone-16-9", "de", 6, 6, false},
                                         CalendarGridCase{"tablet-landscape", "ar", 0, 5, true}));

// Keeps the callbacks instead of answering them, so a test decides when a picture arrives, even
// long after its page has moved on. Another request for the same date replaces the earlier
// callback.
struct SamplePreviews : Object, IDailyChallengeLevelPreviewProvider {
    std::map<DateTime, OnPreview> Asked;
    std::vector<DateTime> Unloaded;

    void GetCalendarDayLevelPreview(DateTime date, OnPreview onComplete) override { Asked[date] = onComplete; }
    void GetWinScreenLevelPreview(DateTime, OnPreview) override {}
    void UnloadSprite(DateTime date, Image&) override { Unloaded.push_back(date); }
};

TEST_F(CalendarTest, DaysCanShowTheirPicturesInPlaceOfStars) {
    const auto previews = std::make_shared<SamplePreviews>();
    DailyChallengeContext::Bind<IDailyChallengeLevelPreviewProvider>(previews);
    Service<DailyChallengeSettings>().UseCustomImagesForDays = true;
    const auto picture = App().GetAssets().Get<Sprite>("daily/summer-land");
    OpenAndSettle();
    // Of the 14 days up to today four are unsolved, which leaves ten with a picture to ask for.
    EXPECT_EQ(previews->Asked.size(), 10);
    Player.Tap(Player.Place(Day(2).GetNode()));
    // The selection is the first child of its day while the star is shown, and has to become the
    // last one when the picture arrives.
    EXPECT_EQ(Player.Find("Selection")->SiblingIndex(), 0);

    previews->Asked[{2026, 3, 2}](picture);
    EXPECT_TRUE(Day(2).GetNode()->Find("Picture")->Active());
    EXPECT_EQ(Player.Find("Selection"), Day(2).GetNode()->Child(Day(2).GetNode()->ChildCount() - 1));
    EXPECT_TRUE(Day(3).GetNode()->Find("Star")->Active()) << "its picture has not come";
    Player.Seconds(0.3);
    Player.Keep("calendar-pictures");

    // January gets the page of March, which must not show what was meant for March.
    Turn("Previous");
    Turn("Previous");
    previews->Asked[{2026, 3, 3}](picture);
    EXPECT_FALSE(Day(3).GetNode()->Find("Picture")->Active());
    // Just 2 March had received its picture, so that is the one to give back. The late answer for
    // 3 March was dropped, as its cell now stands for 3 January.
    EXPECT_THAT(previews->Unloaded, ElementsAre(DateTime(2026, 3, 2)));
}

}  // namespace

}  // namespace vellicor::daily
