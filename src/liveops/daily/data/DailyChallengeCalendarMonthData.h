#pragma once

#include <vector>

#include "engine/DateTime.h"
#include "engine/Math.h"
#include "engine/Object.h"

// What the calendar shows. DailyChallengeCalendarDataController fills these records from the player's progress.
namespace vellicor::daily {

// The colours that all days share.
struct DailyChallengeCalendarDayColorConfig {
    Color ColorProgressBarBackSelected, ColorProgressBarBackDefault;
    Color ColorProgressBarSelected, ColorProgressBarDefault;
    Color ColorDaySelected, ColorDayLocked, ColorDayUnlocked;
    Color ColorCalendarBackground;
    Color TextCalendarDayShort;

    void UpdateColors();  // from the current theme
};

struct DailyChallengeCalendarDayData {
    DateTime Date, MonthDate;
    float Progress = 0;
    // The day has just been solved, and looks unsolved until its star has arrived.
    bool IgnoreProgressForAnimation = false;
    std::shared_ptr<DailyChallengeCalendarDayColorConfig> ColorConfig;
};

struct DailyChallengeCalendarMonthData : Object {
    uint32_t MonthDateUnix = 0;
    DateTime MonthDate;  // the first of the month
    std::vector<std::shared_ptr<DailyChallengeCalendarDayData>> Days;
    bool IsAwardReceived = false;
    bool IsCompletedMonth = false;
    bool IsCompletedAllAvailableDays = false;
    int FirstDayOfWeek = 0;  // the number of empty cells before the first day
    std::shared_ptr<DailyChallengeCalendarDayColorConfig> ColorConfig;
};

}  // namespace vellicor::daily
