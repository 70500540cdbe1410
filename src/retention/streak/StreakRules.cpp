/*
 * Decides which streak lengths are milestones, how a length is written and which seven days the
 * window shows.
 */
#include "retention/streak/StreakRules.h"

#include <algorithm>
#include <array>

namespace vellicor::retention {

bool IsMilestoneDay(int streak) {
    constexpr std::array StreakDays{1, 3, 5, 7, 14, 21};
    constexpr int EveryStreakDays = 30;
    return std::ranges::count(StreakDays, streak) > 0 || streak % EveryStreakDays == 0;
}

std::string StreakText(int streak) {
    return streak < 100 ? std::to_string(streak) : "99+";
}

// A streak of 10 on a Wednesday (3) gives index 6, a first day of length 4 and weekday (3 - 6 + 7)
// % 7 = 4, Thursday. Lengths 5 and 7 fall in that week, so the stars are at 1 and 3. Adding 7
// keeps the remainder from being negative.
MilestoneWidgetConfig MilestoneWidgetConfig::For(int streak, DayOfWeek today) {
    MilestoneWidgetConfig week;
    week.AnimatedDayIndex = std::clamp(streak, 1, week.TotalDays) - 1;
    week.StartDayStreak = std::max(streak - week.AnimatedDayIndex, 1);
    week.StartDayOfWeek = (static_cast<int>(today) - week.AnimatedDayIndex + 7) % 7;
    for (int day = 0; day < week.TotalDays; ++day) {
        if (IsMilestoneDay(week.StartDayStreak + day)) week.StarIndexes.push_back(day);
    }
    return week;
}

}  // namespace vellicor::retention
