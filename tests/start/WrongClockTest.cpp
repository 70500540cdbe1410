/*
 * Runs the game on one date, moves its clock, starts it again and checks what the features make of
 * the times stored before. The small functions at the top fetch the parts of the running game, so
 * they can be used only while a GamePlayer lives and after Open has waited for the services.
 * Features lists what must hold on the date Right, and StoredTimes puts stored dates into one text
 * that can be compared. The tests differ in the order of wrong and right dates, in how often the
 * game starts between them, and in whether it is restarted or only loses the focus.
 */
#include <gmock/gmock.h>

#include <set>

#include "core/time/WrongClock.h"
#include "economy/IapEconomyWrapper.h"
#include "host/DesktopHost.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"
#include "tests/engine/AppTest.h"
#include "tests/liveops/daily/DailyTest.h"

// A device's clock is wrong for a while, and then right again: nothing that was stored meanwhile may stand still.

namespace vellicor {
namespace {

using testing::ElementsAre;

using WrongClockRule = AppTest;
// The limit itself is still allowed: a time 86400 seconds ahead of now stays, one 86401 seconds
// ahead becomes now. Old times and 0 stay as they are, however far back they lie.
TEST_F(WrongClockRule, OnlyWhatLiesMoreThanADayAheadIsMovedToNow) {
    const int64_t now = DateTime(2026, 3, 14, 10).UnixSeconds(), day = 24 * 60 * 60;
    const struct {
        int64_t Now, Stored, Expected;
    } cases[] = {
        {now, now - 9999 * day, now - 9999 * day},
        {now, now + day, now + day},
        {now, now + day + 1, now},
        {now, 0, 0},
        {now - 800 * day, now, now},  // a clock that is behind can't tell
    };
    for (const auto& one : cases) {
        int64_t stored = one.Stored;
        // This call changes stored in place, so it has to come before the next check. It must
        // return true just when it changed something.
        EXPECT_EQ(MoveToNowIfWrong(stored, one.Now), one.Stored != one.Expected);
        EXPECT_EQ(stored, one.Expected);
    }
}

// A Wednesday, and the numbers in Features hang on it: the 11 playable days of March, the month
// the calendar opens on and the end of the live event. Move it and they must move too.
const DateTime Right(2026, 3, 11, 10);

// Looked up again on every call and not kept, because the tests restart the game between calls.
economy::IapEconomyController& Economy() {
    return *ProjectContext::GetInstance<economy::IapEconomyWrapper>()->Controller();
}
// Gives the lifecycle only. Features also needs the data provider, and there writes
// retention::ExtraPieces() in full to reach past this function of the same name.
retention::ExtraPieceEventLifecycle& ExtraPieces() {
    return retention::ExtraPieces().Lifecycle();
}

awards::AwardsManager& Awards() {
    return *ProjectContext::GetInstance<awards::AwardsManager>();
}
adapters::TodaysGoalsWrapper& Goals() {
    return *ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
}
const goals::TodaysGoalsData& GoalsData() {
    return Goals().Controller().Parts().DataController->Data();
}
bool AreGoalsThere() {
    return Goals().Controller().UiDataProvider().CalculateWidgetState() != goals::TodaysGoalsWidgetState::Hidden;
}
// A last purchase that lies in the future holds the free coins back. A purchase stored in 2026
// therefore blocks them on a clock that shows 2024.
bool DoFreeCoinsCome() {
    return Economy().GetLastPurchaseTime(Economy().FreeCoinsItem()->ProductId) <= DateTime::Now();
}

struct Feature {
    const char* Name;
    bool (*IsWell)();
    // Says that the feature isn't expected back once the clock has been ahead after a right start.
    // NoFeatureStandsStillOnceItIsRight skips it in that case alone.
    bool RunsOut = false;  // while the clock is ahead, and for good
};
const Feature Features[] = {
    {"the calendar opens on this month, after those of a new player",
     [] {
         return daily::OpeningPage() == "2026-03" &&
                daily::CalendarPages() == std::vector<std::string>{"2025-12", "2026-01", "2026-02", "2026-03"};
     }},
    {"only days on the calendar can be played, and no other month is kept without progress",
     [] {
         // December, January and February count in full and March up to and with the 11th, which
         // makes 101 days. The second half fails if a month from the wrong date is still stored
         // beside these four.
         return daily::Daily().GetAvailableDays() == 31 + 31 + 28 + 11 &&
                daily::ProgressStore().Data().Months.size() == 4;
     }},
    {"today's goals are there, and know only real days",
     [] {
         // The keys of the dictionary are days, checked against the local time. all_of is also
         // true for an empty dictionary, so that the goals are there has to be asked separately.
         const auto isReal = [](const auto& day) { return IsBelievable(day.first, LocalNowSeconds()); };
         return AreGoalsThere() && std::ranges::all_of(GoalsData().ActivityDictionary, isReal);
     }},
    {"free coins come within their cooldown", DoFreeCoinsCome},
    {"the starter pack runs, for a day at most",
     [] {
         // Both ends matter: nothing left means that the offer is over, and more than 24 hours
         // that its end still follows the wrong clock.
         const double hours = Economy().GetStarterPackTimeLeft().TotalHours();
         return hours > 0 && hours <= 24;
     },
     true},
    {"extra pieces are on for a week at most",
     [] {
         return retention::ExtraPieces().DataProvider().IsInProgress() &&
                ExtraPieces().GetFeatureTimeLeft() <= TimeSpan::FromDays(7);
     },
     true},
    {"this week's live event runs, and no other",
     [] {
         const auto events = ProjectContext::GetInstance<adapters::EventsAdapterApi>()->GetAvailableEvents();
         // The event ends on the Monday after Right. The size is compared first, so that events[0]
         // is read only when there is one.
         return events.size() == 1 && events[0].FinishDateUnixSec == ToUnixTimestamp(DateTime(2026, 3, 16));
     },
     true},
};

// Takes the game through a full start, so that stored times are read again under the date set just
// before. The wait for the shop calls Economy() and therefore has to follow the wait for the
// services.
void Open(tests::GamePlayer& game) {
    game.Restart();
    game.WaitUntil("the services", desktop::HaveServicesStarted, 1200);
    game.WaitUntil("the shop", [] { return Economy().IsResourcesLoaded(); });
    game.Seconds(3);
}

TEST(WrongClock, NoFeatureStandsStillOnceItIsRight) {
    // Like the right day, all of these are the third of a live event that comes every fortnight.
    const DateTime years(2030, 5, 29, 10), weeks(2026, 3, 25, 10), lost(1970, 1, 28, 12), behind(2024, 3, 13, 10);
    // The first four pairs store their times on a wrong clock that is then set right; the last
    // three begin right and go wrong for one start. Where Then is Right already, the game simply
    // starts twice on the right date.
    const struct {
        DateTime First, Then;
    } clocks[] = {{years, Right}, {weeks, Right}, {lost, Right},  {behind, Right},
                  {Right, years}, {Right, lost},  {Right, behind}};
    for (const auto& clock : clocks) {
        tests::GamePlayer game({.Scenario = "wrong-clock", .Scale = 0.25f, .Date = clock.First});
        Open(game);
        // The offer and the purchase are stored under the first date, so that each pair has times
        // that may be wrong later.
        Economy().StartStarterPackOffer();
        Economy().SetLastPurchaseTime(*Economy().FreeCoinsItem(), DateTime::Now());
        game.SetDate(clock.Then);
        Open(game);
        game.SetDate(Right);
        Open(game);
        for (const Feature& feature : Features) {
            // With the clock at 2030 after a right start, what was to last a day or a week is
            // over, and setting the clock back doesn't revive it. The pair that begins in 2030
            // isn't skipped: there the features were started on the wrong clock and must work.
            if (feature.RunsOut && clock.Then == years) continue;
            EXPECT_TRUE(feature.IsWell())
                << clock.First.ToText() << ", then " << clock.Then.ToText() << ": " << feature.Name;
        }
    }
}

// What must not change by itself.
std::string StoredTimes() {
    // One text instead of many comparisons, so that a failure shows the old and the new values
    // side by side.
    std::string text =
        fmt::format("calendar from {}, starter pack until {}, goals since {} in segment {}",
                    daily::ProgressStore().FirstMonth().ToText(), Economy().GetStarterPackEndDate().ToText(),
                    GoalsData().ModuleInstallDate, GoalsData().ActualSegmentIndex);
    for (const auto& [day, levels] : GoalsData().ActivityDictionary) text += fmt::format(", {} on {}", levels, day);
    for (const auto& award : Awards().DataManager().Data().AllAwards()) {
        text += fmt::format(", award {} at {}", award->AwardId, award->ReceivedTimestamp);
    }
    return text;
}

TEST(WrongClock, WhatWasRightStaysRightOverADayOnAClockThatIsBehind) {
    tests::GamePlayer game({.Scenario = "wrong-clock", .Scale = 0.25f, .Date = Right});
    Open(game);
    Economy().StartStarterPackOffer();
    // The award and the activity give StoredTimes something to list. Without them the comparison
    // at the end would say little about awards and goals.
    Awards().ClaimAward({1'003'000, awards::AwardType::Event, true});
    Goals().AppStateSender->ActivityChanged(7);
    const std::string before = StoredTimes();
    // Two days on the old date and no more, since the next test expects a clock to be believed on
    // its third. The last start is an hour after Right, when everything has to be as before.
    for (const DateTime day : {DateTime(2024, 3, 13, 10), {2024, 3, 14, 10}, Right.AddHours(1)}) {
        game.SetDate(day);
        Open(game);
        // Activity on the wrong days must leave no trace. None is sent on the right day, where it
        // could rightly change the text.
        if (day < Right) Goals().AppStateSender->ActivityChanged(1);
    }
    EXPECT_EQ(StoredTimes(), before);
}

TEST(WrongClock, AClockThatNobodySetsIsBelievedOnItsThirdDay) {
    tests::GamePlayer game({.Scenario = "wrong-clock", .Scale = 0.25f, .Date = Right});
    Open(game);
    // Puts the last purchase at Right, so the free coins stay away in 2024 until the game accepts
    // that date and corrects the purchase.
    Economy().SetLastPurchaseTime(*Economy().FreeCoinsItem(), DateTime::Now());
    // A second start on the evening of the 13th doesn't count as another day. The start on Right
    // sets the count back: 15 March would be the third day after the 13th and 14th, but it begins
    // a new count, and only the start on the 20th is believed.
    const std::pair<DateTime, bool> days[] = {
        {{2024, 3, 13, 10}, false}, {{2024, 3, 13, 20}, false}, {{2024, 3, 14, 10}, false}, {Right, true},
        {{2024, 3, 15, 10}, false}, {{2024, 3, 16, 10}, false}, {{2024, 3, 20, 10}, true},  {{2024, 3, 21, 10}, true}};
    for (const auto& [day, isBelieved] : days) {
        game.SetDate(day);
        Open(game);
        EXPECT_EQ(AreGoalsThere(), isBelieved) << day.ToText();
        EXPECT_EQ(DoFreeCoinsCome(), isBelieved) << day.ToText();
    }
}

TEST(WrongClock, AClockThatGetsTheTimeAfterEachStartIsNeverBelieved) {
    tests::GamePlayer game({.Scenario = "five-pictures"});
    // Four days in a row are one more than a clock needs to be believed when nobody sets it.
    for (int day = 0; day < 4; ++day) {
        game.SetDate(DateTime(2024, 3, 13, 10).AddDays(day));
        game.Restart();
        game.WaitForScreen("gallery_screen");
        EXPECT_TRUE(IsClockBehind()) << day;
        game.SetDate(Right.AddDays(day));
        // The frame lets the running game see the right time before the next start, which is what
        // keeps the old date from being believed.
        game.Frame();
    }
}

TEST(WrongClock, TheStarterPackEndsAlsoOnAClockThatNobodySets) {
    const DateTime lost(1970, 1, 28, 12);
    tests::GamePlayer game({.Scenario = "wrong-clock", .Scale = 0.25f, .Date = lost});
    // Between the last two starts lie two days, more than the one day the pack may run. The offer
    // is started again after every opening, the last included, so the check also shows that this
    // doesn't begin a new one.
    for (const int day : {0, 1, 2, 4}) {
        game.SetDate(lost.AddDays(day));
        Open(game);
        Economy().StartStarterPackOffer();
    }
    EXPECT_EQ(Economy().GetStarterPackTimeLeft(), TimeSpan());
}

TEST(WrongClock, TheGameStartsAnewWhenItComesBackAndTheClockWasSetRight) {
    const struct {
        double DaysLater;
        // A step back of two days or sixty leads to a new start, one of 0.9 days or a step forward
        // doesn't. Neither does a step back of 1500 days, some four years, which isn't taken for a
        // clock set right.
        bool IsSetWhileAway, StartsAnew;
    } cases[] = {{-60, true, true},   {-1500, true, false}, {-2, false, true},
                 {-0.9, true, false}, {0, true, false},     {30, true, false}};
    for (const auto& one : cases) {
        tests::GamePlayer game({.Scenario = "five-pictures"});
        game.WaitForScreen("gallery_screen");
        // Counts from the game's present time, so it must run once for each case, either before
        // the focus is lost or while it is away.
        const auto setClock = [&] { game.SetDate(DateTime::Now().AddDays(one.DaysLater)); };
        if (!one.IsSetWhileAway) setClock();
        game.SetFocus(false);
        if (one.IsSetWhileAway) setClock();
        game.SetFocus(true);
        EXPECT_EQ(host::DesktopHost::Running().IsRestartRequested(), one.StartsAnew) << one.DaysLater;
    }
}

}  // namespace
}  // namespace vellicor
