/*
 * Runs the whole game against simulated services to check what daily progress it keeps, which
 * months its calendar lists and when a month's cup is claimed. A test begins the game on a set
 * date, reports levels through LevelSender() as the game does, and reads the outcome from the
 * progress, the calendar data and the awards. Restarts and kills in between show that the outcome
 * comes from storage and not from memory. The services can be made to fail and the clock can be
 * moved, but progress reports are judged by the date the clock shows when they arrive.
 */
#include <cmath>

#include "liveops/daily/DailyChallengeContext.h"
#include "liveops/daily/DailyChallengeCupsProvider.h"
#include "liveops/daily/DailyChallengeNotificationController.h"
#include "liveops/daily/data/DailyChallengeSyncController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/daily/DailyTest.h"
#include "tests/support/Kill.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;

class DailyProgressTest : public DailyTest {};

// The latest report wins until a day is complete, and a complete day stays complete. Values are
// held between 0 and 1, one a hair below 1 counts as 1, and NaN leaves the old value. The hour of
// the date is ignored, while days after today or before the first month store nothing.
TEST_F(DailyProgressTest, AReportIsStoredOnlyWhereItMayBe) {
    struct Case {
        DateTime Day;
        std::vector<float> Reports;
        float Stored;
    };
    const Case cases[] = {
        {{2026, 3, 1}, {0.6f, 0.2f}, 0.2f},  // a level that is begun again
        {{2026, 3, 2}, {1.2f}, 1},
        {{2026, 3, 3}, {0.5f, -0.5f}, 0},
        {{2026, 3, 4}, {1, 0}, 1},
        {{2026, 3, 5}, {0.9999995f}, 1},
        {{2026, 3, 6}, {0.5f, NAN}, 0.5f},
        {{2026, 3, 14, 23}, {0.3f}, 0.3f},
        {{2026, 3, 15}, {1}, 0},
        {{2025, 12, 1}, {1}, 1},  // the calendar begins with this month, though the player came on a 14th
        {{2025, 11, 30}, {1}, 0},
    };
    Begin();
    for (const Case& each : cases) {
        for (float report : each.Reports) LevelSender().OnLevelProgressChanged(each.Day, report);
    }
    // The game is killed before anything is read back, so the expectations below hold for what was
    // saved.
    Player.KillAndRestart();
    Begin();
    for (const Case& each : cases) EXPECT_EQ(Daily().GetProgressForDay(each.Day), each.Stored) << each.Day.ToText();
    // Counts the days still to be solved. December has 30 because its 1st is complete, January 31
    // and February 28 are untouched, and March has 14 days so far less the complete 2nd, 4th and
    // 5th, which leaves 11.
    EXPECT_EQ(Daily().GetAvailableDays(), 30 + 31 + 28 + 11);

    // Only partial progress is dropped. 1 March falls from 0.2 to 0, while the three complete days
    // of March remain. Index 3 is March because the calendar begins with December at index 0.
    Daily().ResetProgressForAllIncompleteDays();
    EXPECT_EQ(CalendarData().GetMonthByIndex(3)->Days[0]->Progress, 0);
    EXPECT_EQ(Daily().GetCompletedDaysForMonth({2026, 3, 1}), 3);
}

TEST_F(DailyProgressTest, AMonthThatIsWonClaimsItsCupForGood) {
    Begin();
    EXPECT_EQ(CupState(202602), "Locked 0/28");
    int monthsCompleted = 0;
    LevelSender().MonthCompleted.AddCall(&Daily(), [&] { ++monthsCompleted; });
    SolveDays({2026, 2, 1}, 27);
    EXPECT_EQ(CupState(202602), "Locked 27/28");
    EXPECT_THAT(CalendarData().MonthIndicesForAnimation, testing::IsEmpty());

    // The 27th is reported a second time here and must not count twice. The 28th then completes
    // the month, and MonthCompleted fires once.
    SolveDays({2026, 2, 27}, 28);
    EXPECT_EQ(monthsCompleted, 1);
    EXPECT_EQ(CupState(202602), "Accepted 28/28");
    // A month that has just been won becomes the opening page, ahead of March, which still has
    // days to play.
    EXPECT_EQ(OpeningPage(), "2026-02");
    EXPECT_TRUE(CalendarData().GetMonthByIndex(2)->Days[27]->IgnoreProgressForAnimation);

    Player.KillAndRestart();
    // The failure is set before the services start, so the cup below can come only from what the
    // device has saved.
    Begin([] { Server().Fail(services::Server::AllServices, Fault::Down); });
    EXPECT_EQ(CupState(202602), "Accepted 28/28");
    EXPECT_THAT(Daily().GetCompletedMonthsDates(), ElementsAre(DateTime(2026, 2, 1)));
    EXPECT_THAT(CalendarData().MonthIndicesForAnimation, ElementsAre(2)) << "its celebration is still owed";

    // Marks the cup as celebrated. After that the month is no longer queued for animation at the
    // next start, but its cup still counts.
    ProgressStore().UpdateAwardStateForMonth({2026, 2, 1}, true);
    Restart();
    EXPECT_THAT(CalendarData().MonthIndicesForAnimation, testing::IsEmpty());
    EXPECT_EQ(ProgressStore().GetCompletedCupsCount(), 1);
    EXPECT_THAT(Daily().GetAllAvailableMonthsDates(), testing::Contains(std::pair(DateTime(2026, 2, 1), 28)));
}

// Winning a month takes several steps, such as the day, the cup and the celebration, and a kill
// may fall between their saves. The helper gets a way to begin, the action to interrupt and the
// check to make afterwards.
TEST_F(DailyProgressTest, AKillAfterAnySaveOfAMonthsLastDayLosesNoCup) {
    Begin();
    SolveDays({2026, 2, 1}, 27);
    const auto begin = [this] { Begin(); };
    const auto solveLastDay = [] { SolveDays({2026, 2, 28}, 28); };
    tests::KillAfterEachSave(Player, begin, solveLastDay, [&] {
        Begin();
        // If the kill came before the day itself was saved, the player has to solve it again. If
        // the day was saved, the cup must appear without another report.
        if (Daily().GetProgressForDay({2026, 2, 28}) < 1) solveLastDay();
        EXPECT_EQ(CupState(202602), "Accepted 28/28");
        EXPECT_THAT(CalendarData().MonthIndicesForAnimation, ElementsAre(2)) << "its celebration is still owed";
    });
}

// The days are stored on the device even when the daily service is down, but the cup stays
// unclaimed until a retry reaches the service.
TEST_F(DailyProgressTest, AMonthThatIsWonWithoutTheServiceGetsItsCupLater) {
    Begin([] { Server().Fail("daily", Fault::Down); });
    SolveDays({2026, 1, 1}, 31);
    EXPECT_EQ(CupState(202601), "unclaimed");
    // Turns the two callbacks of the cup provider into one word. They write to a local by
    // reference, so the wait has to see an answer before the lambda returns.
    const auto loadCup = [&] {
        std::string outcome;
        DailyChallengeContext::GetInstance<DailyChallengeCupsProvider>()->LoadCupSprite(
            {2026, 1, 1}, [&](const auto&, DateTime) { outcome = "picture"; },
            [&](bool isError) { outcome = isError ? "error" : "no cup"; }, awards::AwardResourceType::Fullscreen);
        Player.WaitUntil("an answer", [&] { return !outcome.empty(); });
        return outcome;
    };
    EXPECT_EQ(loadCup(), "no cup");
    EXPECT_THAT(Sent.Take("dc_error"), ElementsAre(testing::HasSubstr(R"("type":"cup","message":"9:1")")));

    Server().Fail("daily", Fault::None);
    // Asks again for the cups that are still owed. The two seconds that follow give the requests
    // time to be answered.
    ProjectContext::GetInstance<awards::AwardsManager>()->ShowChallengesAwardsRetry();
    Player.Seconds(2);
    EXPECT_EQ(CupState(202601), "Accepted 31/31");
    EXPECT_EQ(loadCup(), "picture");
}

// Without a chosen month, the calendar opens on the latest one that has an unsolved day up to
// today. A chosen month takes precedence if it is in the calendar.
TEST_F(DailyProgressTest, TheCalendarOpensOnTheLatestMonthWithSomethingToPlay) {
    Begin();
    EXPECT_THAT(CalendarPages(), ElementsAre("2025-12", "2026-01", "2026-02", "2026-03"));
    EXPECT_EQ(OpeningPage(), "2026-03");
    SolveDays({2026, 2, 1}, 28);
    SolveDays({2026, 3, 1}, 14);
    EXPECT_FALSE(Daily().IsAvailableDaysInCurrentMonth());
    // February is won and March is solved up to today, the 14th, so January is the latest month
    // with a day left.
    CalendarData().ResetCalendarSelectedMonth();
    EXPECT_EQ(OpeningPage(), "2026-01");
    EXPECT_FALSE(CalendarData().GetMonthByIndex(3)->Days[13]->IgnoreProgressForAnimation);

    CalendarData().SetCalendarSelectedMonth({2025, 12, 1});
    EXPECT_EQ(OpeningPage(), "2025-12");
    // A month that the calendar does not have falls back to the last page, even though March has
    // nothing left to play.
    CalendarData().SetCalendarSelectedMonth({2019, 5, 1});
    EXPECT_EQ(OpeningPage(), "2026-03");

    SolveDays({2025, 12, 1}, 31);
    SolveDays({2026, 1, 1}, 31);
    CalendarData().ResetCalendarSelectedMonth();
    EXPECT_EQ(OpeningPage(), "2026-03");
    // December, January and February are won and owe a celebration. March, with 14 of 31 days,
    // does not.
    EXPECT_THAT(CalendarData().MonthIndicesForAnimation, ElementsAre(0, 1, 2));
}

TEST_F(DailyProgressTest, MidnightAtTheEndOfALeapFebruaryLosesAndDoublesNothing) {
    BeginOn({2028, 2, 28, 23, 59});
    int dateChanges = 0;
    Daily().OnDateChanged.AddCall(&Daily(), [&] { ++dateChanges; });
    // It is still the 28th, so the report for the 29th is refused and the count stops at 28 of 29.
    SolveDays({2028, 2, 1}, 29);
    EXPECT_EQ(CupState(202802), "Locked 28/29");

    // One minute takes the clock from 23:59 to midnight of the 29th, which must raise the date
    // change once.
    Player.Skip(60);
    Settle();
    EXPECT_EQ(dateChanges, 1);
    EXPECT_TRUE(Daily().IsAvailableDaysInCurrentMonth());
    EXPECT_NE(LevelIdOn({2028, 2, 29}), 0);
    LevelSender().OnLevelProgressChanged({2028, 2, 29}, 0.9f);

    MoveClockTo({2028, 3, 1, 0, 1});
    EXPECT_EQ(dateChanges, 2);
    // The game began in February 2028, so the calendar starts three months earlier, in November
    // 2027, and grows by March.
    EXPECT_THAT(CalendarPages(), ElementsAre("2027-11", "2027-12", "2028-01", "2028-02", "2028-03"));
    EXPECT_EQ(OpeningPage(), "2028-03");
    EXPECT_EQ(Daily().GetPackLoadingState(), LoadingState::ready);

    // The level of the 29th was still open at midnight.
    LevelSender().OnLevelCompleted({2028, 2, 29}, 1);
    EXPECT_EQ(CupState(202802), "Accepted 29/29");
    EXPECT_EQ(CupState(202803), "Locked 0/31");
    EXPECT_EQ(OpeningPage(), "2028-02");
    EXPECT_EQ(Daily().Data().Months.size(), 5u) << "the time of day must not make a second record of a month";
}

// Pages and available days follow the clock, but the stored days do not. A day that lies in the
// future after the clock is set back is shown again once the clock returns.
TEST_F(DailyProgressTest, AClockThatIsSetBackHidesDaysButKeepsThem) {
    Begin();
    LevelSender().OnLevelCompleted({2026, 3, 14}, 1);
    MoveClockTo({2026, 2, 10, 9});
    EXPECT_THAT(CalendarPages(), ElementsAre("2025-12", "2026-01", "2026-02"));
    EXPECT_EQ(OpeningPage(), "2026-02");
    // The 14th of March is hidden, so its solved day takes nothing off: 31 in December, 31 in
    // January and 10 in February.
    EXPECT_EQ(Daily().GetAvailableDays(), 31 + 31 + 10);

    MoveClockTo({2025, 10, 5, 9});  // before the calendar's first month
    EXPECT_EQ(OpeningPage(), "2025-10");
    LevelSender().OnLevelCompleted({2025, 10, 5}, 1);
    EXPECT_EQ(CupState(202510), "Locked 1/31");

    MoveClockTo({2026, 3, 14, 11});
    EXPECT_EQ(Daily().GetProgressForDay({2026, 3, 14}), 1);
    EXPECT_EQ(CupState(202603), "Locked 1/31");
}

// A calendar that began in August 2019 must keep that first month as the clock moves on, although
// three months before February 2020 would be November 2019.
TEST_F(DailyProgressTest, TheCalendarKeepsItsMonthsAlsoBeforeTheYear2020) {
    BeginOn({2019, 11, 30, 9});
    LevelSender().OnLevelCompleted({2019, 8, 1}, 1);
    for (const DateTime day : {DateTime(2019, 12, 1, 9), {2020, 1, 1, 9}, {2020, 2, 1, 9}}) {
        Player.SetDate(day);
        Restart();
    }
    const Texts months = {"2019-08", "2019-09", "2019-10", "2019-11", "2019-12", "2020-01", "2020-02"};
    EXPECT_EQ(CalendarPages(), months);

    // Synced data with a later first month must not cut off the earlier months of this device.
    DailyChallengeModuleDataModel ofOtherDevice;
    ofOtherDevice.FirstMonthDate = GetMonthUnixDate({2026, 1, 1});
    Daily().Sync().SetSyncData(storage::JexoSerializer::Serialize(ofOtherDevice));
    EXPECT_EQ(CalendarPages(), months);

    // After a jump of about six years the calendar starts again three months back instead of
    // listing every month since 2019.
    MoveClockTo({2026, 3, 14, 9});
    EXPECT_THAT(CalendarPages(), ElementsAre("2025-12", "2026-01", "2026-02", "2026-03"));
}

// Three days in 2018 must not make the calendar forget January 2026, which has a solved day. Three
// months before June would be March, so January and February are listed because of that day.
TEST_F(DailyProgressTest, MonthsThatWerePlayedComeBackAfterDaysOnALostClock) {
    Begin();
    LevelSender().OnLevelCompleted({2026, 1, 1}, 1);
    for (const DateTime day : {DateTime(2018, 1, 1, 9), {2018, 1, 2, 9}, {2018, 1, 3, 9}, {2026, 6, 14, 9}}) {
        Player.SetDate(day);
        Restart();
    }
    EXPECT_THAT(CalendarPages(), ElementsAre("2026-01", "2026-02", "2026-03", "2026-04", "2026-05", "2026-06"));
}

TEST_F(DailyProgressTest, ArabicWeeksBeginOnSundayWhateverTheDeviceSays) {
    // The fixture's own game is stopped before a second player with German as its language is
    // started.
    Player.Stop();
    tests::GamePlayer german({.Scale = 0.25f, .Languages = {"de"}});
    german.WaitUntil("the services", desktop::HaveServicesStarted);
    // FirstDayOfWeek is the column of the 1st. With Monday first, a Sunday falls in column 6; with
    // Sunday first, in column 0.
    EXPECT_EQ(CalendarData().GetMonthByIndex(3)->FirstDayOfWeek, 6);  // March 2026 begins on a Sunday
    presentation::LocalizationControllerBase::Instance()->SetLanguage("ar");
    EXPECT_EQ(CalendarData().GetMonthByIndex(3)->FirstDayOfWeek, 0);
}

TEST_F(DailyProgressTest, RemindersCoverTheNextWeekAtDecentHours) {
    // Stands in for the system's notifications and keeps just the latest batch, so each case sees
    // its own seven reminders.
    struct Host : Object, IDailyChallengeNotificationAdapter {
        std::vector<NotificationData> Added;
        void AddNotifications(const std::vector<NotificationData>& data) override { Added = data; }
    } host;
    struct Case {
        DateTime Now, First;
        const char* LastIcon;
    };
    Begin();
    DailyChallengeNotificationController reminders(&host, presentation::LocalizationControllerBase::Instance());
    // Reminders start tomorrow at the present time of day, with the seconds kept, unless that is
    // too early or too late: 22:00:30 and 9:59 move to 18:58, while 10:00 stays. The icon follows
    // the month of the reminder, not of today: from 26 February the seventh falls on 4 March, so
    // it ends in 3.
    for (const Case& each : {Case{{2026, 2, 25, 22, 0, 30}, {2026, 2, 26, 18, 58, 30}, "dcnot3"},
                             {{2026, 12, 1, 9, 59}, {2026, 12, 2, 18, 58}, "dcnot12"},
                             {{2026, 12, 28, 10, 0}, {2026, 12, 29, 10, 0}, "dcnot1"}}) {
        Player.SetDate(each.Now);
        reminders.OnNotificationRequest();
        ASSERT_EQ(host.Added.size(), 7u);
        EXPECT_EQ(host.Added.front().TimeToShow, each.First);
        EXPECT_EQ(host.Added.back().TimeToShow, each.First.AddDays(6));
        EXPECT_EQ(host.Added.back().LargeIcon, each.LastIcon);
        EXPECT_NE(host.Added[0].Id, host.Added[1].Id);
    }
}

}  // namespace
}  // namespace vellicor::daily
