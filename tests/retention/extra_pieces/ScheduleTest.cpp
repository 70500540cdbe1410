/*
 * Tests when events begin and end, and what survives a changed clock, configuration or record. The
 * first three tests check the calculations of cycles, segments and days on their own. The others
 * run the game, move its date or alter what is stored, and then read the record and the lifecycle.
 * An event that has ended stays in the record until its popup is closed, and the next one can't
 * begin before that.
 */
#include "engine/Scenes.h"
#include "retention/extra_pieces/ui/ExtraPieceBanner.h"
#include "savedata/player/PlayerData.h"
#include "tests/retention/extra_pieces/ExtraPiecesTest.h"

namespace vellicor::retention {
namespace {

using ExtraPiecesSchedule = ExtraPiecesTest;

// A cycle is the break followed by the event, and an id of 0 stands for no event. With six days
// and a break of one, the first event runs from day 1 to day 7, and day 7.5 falls into the second
// break. The end is exclusive: at exactly seven days, event 2 of the unbroken schedule has begun.
// A period of 0 and a break of -3 act like seven days without a break.
TEST(ExtraPiecesCycles, AreNumberedFromTheFirstStartAndOpenWithTheirBreak) {
    const DateTime first(2026, 3, 2);
    const struct {
        int Period, Break;
        DateTime Now;
        int Id;
        DateTime Start{}, End{};
    } cases[] = {
        {7, 0, first.AddSeconds(-1), 0},
        {7, 0, first, 1, first, first.AddDays(7)},
        {7, 0, first.AddDays(7), 2, first.AddDays(7), first.AddDays(14)},
        {0, -3, first.AddDays(6.9), 1, first, first.AddDays(7)},
        {6, 1, first.AddHours(12), 0},
        {6, 1, first.AddDays(1), 1, first.AddDays(1), first.AddDays(7)},
        {6, 1, first.AddDays(7.5), 0},
        {7, 0, {2126, 3, 6}, 5219, {2126, 3, 4}, {2126, 3, 11}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.Now.ToText());
        // The number is the same moment as `first`, in Unix seconds. In the last case 4 March 2126
        // lies 36,526 days after it, which is 5,218 full weeks, so event 5219 begins there.
        const ExtraPieceEventScheduleEndless schedule(1772409600, one.Period, one.Break);
        EXPECT_EQ(schedule.TryGetCurrentEventId(one.Now).value_or(0), one.Id);
        if (one.Id == 0) continue;
        EXPECT_EQ(schedule.GetEventStartTime(one.Id), one.Start);
        EXPECT_EQ(schedule.GetEventEndTime(one.Id), one.End);
    }
}

// The values sit on the edges of the segments: 6 and 7 levels fall on different sides, and so do
// 69 and 70. A count of -1 is treated like a low one. More levels mean a shorter event and a
// smaller factor.
TEST(ExtraPiecesSegments, FollowTheLevelsOfTheLastWeek) {
    for (auto [levels, index, period, factor] : {std::tuple{-1, 0, 13, 3.0f},
                                                 {6, 0, 13, 3.0f},
                                                 {7, 1, 6, 1.5f},
                                                 {16, 2, 4, 1.0f},
                                                 {69, 3, 2, 1.0f},
                                                 {70, 4, 1, 1.0f}}) {
        const savedata::SegmentParams params = HistoryBasedSegmentation::SegmentFor(levels);
        EXPECT_EQ(std::tuple(params.SegmentIndex, params.Period, params.PieceFactor), std::tuple(index, period, factor))
            << levels;
    }
}

// The installation is given by month and day without a year, so 30 December seen from 2 January
// counts from the year before and gives 3. In a year without 29 February the count starts on 1
// March, which makes 3 March 2027 two days and 3 March 2028 three. A month and day of zero give 0.
TEST(ExtraPiecesSegments, CountTheDaysSinceTheLastAnniversaryOfTheInstallation) {
    for (auto [month, day, now, days] : {std::tuple{0, 0, DateTime(2026, 3, 11), 0},
                                         {3, 4, DateTime(2026, 3, 11, 10), 7},
                                         {12, 30, DateTime(2027, 1, 2), 3},
                                         {2, 29, DateTime(2027, 3, 3), 2},
                                         {2, 29, DateTime(2028, 3, 3), 3}}) {
        EXPECT_EQ(HistoryBasedSegmentation::DaysSinceInstall(month, day, now), days) << now.ToText();
    }
}

TEST_F(ExtraPiecesSchedule, AnEventStartsWithTheTwelfthPictureAndItsLevelsAreDrawnBefore) {
    Start("{}", {}, 11);
    EXPECT_EQ(Record().EventState, EventState::NotStarted);
    EXPECT_FALSE(Game->TryFind("ExtraPieceBanner"));
    // The levels are drawn while no event is running yet, and the start of the event must keep
    // them instead of drawing others.
    const std::vector<int> drawn = Record().GetLevelIds();
    EXPECT_EQ(drawn.size(), 2u);

    ProjectContext::GetInstance<savedata::PlayerData>()->CompleteLevel(true, true, 1);
    Game->WaitFor("ExtraPieceBanner/Progress");
    EXPECT_EQ(Record().EventId, 2);
    EXPECT_EQ(Record().GetLevelIds(), drawn);
    EXPECT_EQ(Record().BannerState, savedata::ExtraPieceBannerState::Shown);
}

// At five hours behind UTC, local midnight on 16 March is 05:00 UTC, which is the stored end. The
// popup appears a minute later, and going back doesn't close it. After OK there is no event for
// the rest of the day, because this segment opens its cycle with a break, and event 3 begins on
// the 17th.
TEST_F(ExtraPiecesSchedule, TheNextEventWaitsForThePopupAndForItsBreak) {
    Setup.UtcOffset = TimeSpan::FromHours(-5);
    Start(R"({"segmentation": 2})");
    Collect();
    EXPECT_EQ(Record().CurrentEventEndTimestamp, DateTime(2026, 3, 16, 5).UnixSeconds());
    Sent->Take();

    PassTo({2026, 3, 16, 0, 1});
    Game->WaitForScreen("special_level_time_is_up");
    Game->Seconds(1);
    Game->Back();
    Game->Seconds(1);
    EXPECT_EQ(Record().EventState, EventState::FinishedButNotDisposed);
    auto* banner = App().GetScenes().Find<ExtraPieceBanner>();
    // Showing the banner again between the end and the closed popup must give a countdown of zero,
    // not a negative one.
    banner->Hide();
    banner->Show();
    EXPECT_TRUE(Game->TryFind("0m 00s"));
    Game->Tap("OK");
    Game->Seconds(2);
    EXPECT_EQ(Record().EventState, EventState::NotStarted);
    EXPECT_FALSE(Game->TryFind("ExtraPieceBanner"));
    EXPECT_THAT(
        Sent->Take("g_screen"),
        testing::IsSupersetOf(
            {R"(g_screen_display {"screen":"special_level_time_is_up","placement":"gallery_screen","number":1})",
             R"(g_screen_action {"screen":"special_level_time_is_up","action":"ok","number":1})"}));

    PassTo({2026, 3, 17, 0, 1});
    EXPECT_EQ(Record().EventId, 3);
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 0);
    Game->WaitFor("ExtraPieceBanner/Progress");
}

// The second restart waits for the gallery, which it can't reach if the popup comes up again. The
// new event still fits the seven-day cycles counted from the first start, 45 years on.
TEST_F(ExtraPiecesSchedule, APopupThatWasNeverClosedDoesNotComeAgain) {
    Start();
    Game->SetDate({2071, 6, 3, 9});
    Restart("special_level_time_is_up");
    Restart();
    EXPECT_TRUE(Provider().IsInProgress());
    EXPECT_EQ(Lifecycle().GetEventEndTime(), DateTime(2071, 6, 8));
}

TEST_F(ExtraPiecesSchedule, AClockBeforeTheEventsStartCostsNoProgress) {
    Start();
    Collect();
    // Event 2 began on 9 March, so this date lies before its start. The event is kept nonetheless.
    PassTo({2026, 3, 8, 22});
    EXPECT_TRUE(Provider().IsInProgress());

    // The new first start lies in 2030, so the schedule has no event for the current date. The
    // running event goes on by the end stored in its record and is finished by it on 16 March.
    Configure(R"({"event_start_date": 1900000000})");
    Restart();
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 1);
    EXPECT_EQ(Lifecycle().GetEventEndTime(), DateTime(2026, 3, 16));
    PassTo({2026, 3, 16, 1});
    Game->WaitForScreen("special_level_time_is_up");
}

// Period and break together come to 4,000,000,000 days, more than a 32-bit int can hold, so the
// end can't be worked out from them. The stored end is what keeps the event on its dates.
TEST_F(ExtraPiecesSchedule, ADamagedRecordNeitherKeepsTheGameFromStartingNorCostsProgress) {
    Start();
    Collect();
    Record().EventId = 1'500'000'000;
    Record().SegmentParams.Period = Record().SegmentParams.BreakDays = 2'000'000'000;
    Provider().Save();
    Restart();
    EXPECT_EQ(Provider().GetCompletedPiecesCountForCurrentLevel(), 1);
    EXPECT_EQ(Lifecycle().GetEventEndTime(), DateTime(2026, 3, 16));

    // The second round damages the stored end itself, with the largest value its type can hold.
    Record().CurrentEventEndTimestamp = std::numeric_limits<int64_t>::max();
    Provider().Save();
    Restart();
    EXPECT_TRUE(Provider().IsInProgress());
}

// With this segmentation nothing starts on 11 March. A week later the player falls into segment 0,
// whose 13 days run from 18 to 31 March with a factor of 3. The 31st is a break without an event,
// and event 2 follows on 1 April.
TEST_F(ExtraPiecesSchedule, ASegmentedEventBeginsOnceAWeekOfPlayIsKnownAndReportsItsSegmentOnce) {
    Start(R"({"segmentation": 1})");
    EXPECT_EQ(Record().EventState, EventState::NotStarted);

    PassTo({2026, 3, 18, 23});
    EXPECT_EQ(Record().EventId, 1);
    EXPECT_EQ(Lifecycle().BannerId(), JexoId(14, 1, 1));
    EXPECT_EQ(Sent->Take("g_segment"), Lines{R"(g_segment_change {"new_value":"0","name":"Special Level"})"});
    Restart();
    EXPECT_EQ(Lifecycle().GetEventEndTime(), DateTime(2026, 3, 31));
    EXPECT_EQ(Lifecycle().PieceFactor(), 3);

    PassTo({2026, 3, 31, 12});
    Game->TapOnceStill("OK");
    Game->Seconds(1);
    EXPECT_EQ(Record().EventId, 0);
    PassTo({2026, 4, 1, 8});
    EXPECT_EQ(Record().EventId, 2);
    // The segment is still the same for the second event, so no further change is reported.
    EXPECT_EQ(Sent->Take("g_segment"), Lines{});
}

// The steps build on each other, as each restart goes on with the record of the one before. With
// ten levels unlocked, a limit of ten or five makes the event won and the last level the current
// one. Raising the limit from five to six opens it again at index 5.
TEST_F(ExtraPiecesSchedule, ARunningEventFollowsAChangedNumberOfLevels) {
    Start("{}", R"({"Unlocked": 10, "Completed": 7})");
    const struct {
        int Count, Index;
        bool IsWon;
    } steps[] = {{12, 10, false}, {10, 9, true}, {5, 4, true}, {6, 5, false}};
    for (const auto& step : steps) {
        Configure(R"({"special_levels_count": )" + std::to_string(step.Count) + "}");
        Restart();
        EXPECT_EQ(Provider().GetCurrentLevelIndex(), step.Index) << step.Count;
        EXPECT_EQ(Provider().IsWon(), step.IsWon) << step.Count;
    }
    // Seven levels were completed at first, but the cut to five also dropped what lay beyond.
    // Level 5 is therefore a new one and not completed.
    EXPECT_TRUE(Provider().IsLevelCompleted(4));
    EXPECT_FALSE(Provider().IsLevelCompleted(5));
}

}  // namespace
}  // namespace vellicor::retention
