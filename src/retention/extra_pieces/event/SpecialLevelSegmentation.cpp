/*
 * Sorts players by the levels they completed in the last seven days and gives each group its own
 * event length and piece factor. The choice of a segment and the check for enough history read the
 * same completion counts. The index that was last reported stays in the event's data, so analytics
 * hears of a segment only when it changes.
 */
#include "retention/extra_pieces/event/SpecialLevelSegmentation.h"

#include <ranges>

#include "core/time/ETime.h"
#include "levels/history/LevelCompleteHistory.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "savedata/player/NotificationsDataController.h"

namespace vellicor::retention {

namespace {

constexpr int WeekDays = 7, MonthDays = 30;

struct PlayerSegment {
    int LeastLevels;
    savedata::SegmentParams Params;
};

// Must stay sorted by rising LeastLevels, as SegmentFor walks it from the end and takes the first
// match: 20 levels fail 70 and 34 and stop at 16, which gives a Period of 4.
constexpr PlayerSegment PlayerSegments[] = {
    {0, {.SegmentIndex = 0, .Period = 13, .BreakDays = 1, .PieceFactor = 3}},
    {7, {.SegmentIndex = 1, .Period = 6, .BreakDays = 1, .PieceFactor = 1.5f}},
    {16, {.SegmentIndex = 2, .Period = 4, .BreakDays = 1, .PieceFactor = 1}},
    {34, {.SegmentIndex = 3, .Period = 2, .BreakDays = 1, .PieceFactor = 1}},
    {70, {.SegmentIndex = 4, .Period = 1, .BreakDays = 1, .PieceFactor = 1}},
};

}  // namespace

savedata::SegmentParams HistoryBasedSegmentation::SegmentFor(int levelsInLastWeek) {
    for (const PlayerSegment& segment : std::views::reverse(PlayerSegments)) {
        if (segment.LeastLevels <= levelsInLastWeek) return segment.Params;
    }
    // Reached only by a negative count, since the first entry asks for 0.
    return PlayerSegments[0].Params;
}

int HistoryBasedSegmentation::DaysSinceInstall(int month, int day, DateTime now) {
    // With 0 days the date alone can't pass for a week of play.
    if (month < 1 || month > 12) return 0;
    // Counting from the month's first day makes 29 February the 1st of March in a year without it.
    auto anniversary = [&](int year) { return DateTime(year, month, 1).AddDays(day - 1); };
    const DateTime thisYear = anniversary(now.Year());
    // On 5 January an installation of 30 December has this year's anniversary still ahead, so last
    // year's counts and the result is 6.
    return (now - (thisYear <= now ? thisYear : anniversary(now.Year() - 1))).Days();
}

bool HistoryBasedSegmentation::HasSegmentCalculated() {
    // More levels in 30 days than in 7 prove that some are older than a week. The date covers
    // players without such levels, but can't do alone, as it starts again from 0 at each
    // anniversary.
    return _history->GetCompletedLevelsCountInLastDays(WeekDays) <
               _history->GetCompletedLevelsCountInLastDays(MonthDays) ||
           DaysSinceInstall(_installData->AppInstallMonth(), _installData->AppInstallDay(), ETime::Now()) >= WeekDays;
}

savedata::SegmentParams HistoryBasedSegmentation::GetSegmentParams() {
    return SegmentFor(_history->GetCompletedLevelsCountInLastDays(WeekDays));
}

void HistoryBasedSegmentation::TrySendSegmentChangeEvent(int segmentIndex) {
    if (std::exchange(_data->Data().LastSentSegmentIndex, segmentIndex) == segmentIndex) return;
    platform::TalvenorAnalytics::Create("g_segment_change")
        .AddParam("new_value", std::to_string(segmentIndex))
        .AddParam("name", "Special Level")
        .Send();
    _data->Save();
}

}  // namespace vellicor::retention
