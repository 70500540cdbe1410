#pragma once

#include <string>
#include <vector>

#include "engine/DateTime.h"

namespace vellicor::retention {

bool IsMilestoneDay(int streak);
std::string StreakText(int streak);  // "99+" from 100 on

// The week that the milestone window shows: the first seven days of a streak, or its last seven.
struct MilestoneWidgetConfig {
    int TotalDays = 7;
    int StartDayStreak = 1;    // the length of the streak on the first day
    int StartDayOfWeek = 0;    // of the first day; 0 is Sunday
    int AnimatedDayIndex = 0;  // today
    std::vector<int> StarIndexes;

    static MilestoneWidgetConfig For(int streak, DayOfWeek today);
};

}  // namespace vellicor::retention
