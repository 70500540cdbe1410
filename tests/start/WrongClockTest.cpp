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
#include "tests/liveops/daily/DailyTest.h"

// A device's clock is wrong for a while, and then right again: nothing that was stored meanwhile may stand still.

namespace vellicor {
namespace {

using testing::ElementsAre;

TEST(WrongClock, OnlyWhatLiesMoreThanADayAheadIsMovedToNow) {
    const int64_t now = DateTime(2026, 3, 14, 10).UnixSeconds(), day = 24 * 60 * 60;
    const struct {
        int64_t Now, Stored, Expected;
    } cases[] = {
        {now, now - 9999 * day, now - 9999 * day}, {now, now + day, now + day}, {now, now + day + 1, now}, {now, 0, 0},
        {5 * day, now, now},  // a clock that has lost the time can't tell
    };
    for (const auto& one : cases) {
        int64_t stored = one.Stored;
        EXPECT_EQ(MoveToNowIfWrong(stored, one.Now), one.Stored != one.Expected);
        EXPECT_EQ(stored, one.Expected);
    }
}

const DateTime Right(2026, 3, 11, 10);

economy::IapEconomyController& Economy() {
    return *ProjectContext::GetInstance<economy::IapEconomyWrapper>()->Controller();
}
retention::ExtraPieceEventLifecycle& ExtraPieces() {
    return retention::ExtraPieces().Lifecycle();
}

struct Feature {
    const char* Name;
    bool (*IsWell)();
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
         return daily::Daily().GetAvailableDays() == 31 + 31 + 28 + 11 &&
                daily::ProgressStore().Data().Months.size() == 4;
     }},
    {"today's goals are there, and know only real days",
     [] {
         const auto& goals = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>()->Controller();
         const auto isReal = [](const auto& day) { return IsBelievable(day.first, LocalNowSeconds()); };
         return goals.UiDataProvider().CalculateWidgetState() != goals::TodaysGoalsWidgetState::Hidden &&
                std::ranges::all_of(goals.Parts().DataController->Data().ActivityDictionary, isReal);
     }},
    {"free coins come within their cooldown",
     [] {
         const auto gift = Economy().FreeCoinsItem();
         return Economy().GetLastPurchaseTime(gift->ProductId) <= DateTime::Now();
     }},
    {"the starter pack runs, for a day at most",
     [] {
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
         return events.size() == 1 && events[0].FinishDateUnixSec == ToUnixTimestamp(DateTime(2026, 3, 16));
     },
     true},
};

void Open(tests::GamePlayer& game) {
    game.Restart();
    game.WaitUntil("the services", desktop::HaveServicesStarted, 1200);
    game.WaitUntil("the shop", [] { return Economy().IsResourcesLoaded(); });
    game.Seconds(3);
}

TEST(WrongClock, NoFeatureStandsStillOnceItIsRight) {
    // Like the right day, all of these are the third of a live event that comes every fortnight.
    const DateTime years(2030, 5, 29, 10), weeks(2026, 3, 25, 10), lost(1970, 1, 28, 12);
    const struct {
        DateTime First, Then;
    } clocks[] = {{years, Right}, {weeks, Right}, {lost, Right}, {Right, years}, {Right, lost}};
    for (const auto& clock : clocks) {
        tests::GamePlayer game({.Scenario = "wrong-clock", .Scale = 0.25f, .Date = clock.First});
        Open(game);
        Economy().StartStarterPackOffer();
        Economy().SetLastPurchaseTime(*Economy().FreeCoinsItem(), DateTime::Now());
        game.SetDate(clock.Then);
        Open(game);
        game.SetDate(Right);
        Open(game);
        for (const Feature& feature : Features) {
            if (feature.RunsOut && clock.Then == years) continue;
            EXPECT_TRUE(feature.IsWell()) << clock.First.ToText() << ", then " << clock.Then.ToText() << ": "
                                          << feature.Name;
        }
    }
}

TEST(WrongClock, TheGameStartsAnewWhenItComesBackAndTheClockWasSetRight) {
    const struct {
        double DaysLater;
        bool IsSetWhileAway, StartsAnew;
    } cases[] = {{-1500, true, true}, {-2, false, true}, {-0.9, true, false}, {0, true, false}, {30, true, false}};
    for (const auto& one : cases) {
        tests::GamePlayer game({.Scenario = "five-pictures"});
        game.WaitForScreen("gallery_screen");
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
