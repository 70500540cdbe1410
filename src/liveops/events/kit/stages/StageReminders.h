#pragma once

#include "liveops/events/kit/Reminders.h"

namespace vellicor::events {

// The five reminders of a stage type. Their ids and their text keys begin with these prefixes.
inline ReminderRules StageReminders(TimeSpan timeOfDay, const std::string& idPrefix, const std::string& keyPrefix) {
    using enum ReminderKind;
    const auto row = [&](ReminderKind kind, const std::string& name) {
        const std::string stem = "notiffication_" + name + "_";
        return ReminderRow{kind, idPrefix + stem, keyPrefix + stem + "title", keyPrefix + stem + "body"};
    };
    return {.TimeOfDay = timeOfDay,
            .Rows = {row(Start, "start"), row(LastDay, "1l"), row(SecondDay, "d2"), row(ThreeDaysLeft, "3l"),
                     row(FiveDaysLeft, "5l")},
            .LastDayNeedsProgress = true,
            .LeastDaysForMiddleReminders = 7};
}

}  // namespace vellicor::events
