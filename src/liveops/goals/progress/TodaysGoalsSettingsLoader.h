#pragma once

#include "liveops/goals/records/TodaysGoalsContentRecords.h"

namespace vellicor::goals {

// When, and to whom, the goals are offered.
struct TodaysGoalsServerSettings {
    int MinLevels = 0;
    int MinDays = 0;       // since the module first ran; more than these must have passed
    int AllottedTime = 0;  // hours
    int StartTime = 0;     // the hour of the day
    std::vector<float> ProgressBarPercents{};

    int EndTime() const { return StartTime + AllottedTime; }  // may lie beyond midnight
};

struct TodaysGoalsSettingsLoader {
    // A number that is missing or can't be read is 0.
    static TodaysGoalsServerSettings LoadSettings(const OrderedMap<std::string, std::string>& content);
    // Reads "33.3, 33.3, 33.4". Returns an empty list if any part is no number.
    static std::vector<float> TryParsePercents(std::string_view percentsString);
};

}  // namespace vellicor::goals
