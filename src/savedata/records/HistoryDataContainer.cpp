/*
 * Turns a completion's stored seconds into text and counts the recent completions, both by way of
 * FromUnixTimestamp.
 */
#include "savedata/records/HistoryDataContainer.h"

#include <algorithm>

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

namespace vellicor::savedata {

std::string HistoryRecord::DateTime() const {
    return FromUnixTimestamp(DateTimeUnix).ToText();
}

int HistoryDataContainer::Last7DaysCount() const {
    DateTime limit = ETime::Now().AddDays(-7);
    // The comparison is strict, so a record exactly seven days old no longer counts.
    return static_cast<int>(std::ranges::count_if(
        History, [&](const HistoryRecord& record) { return FromUnixTimestamp(record.DateTimeUnix) > limit; }));
}

}  // namespace vellicor::savedata
