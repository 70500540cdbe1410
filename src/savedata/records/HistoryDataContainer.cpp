#include "savedata/records/HistoryDataContainer.h"

#include <algorithm>

#include "app/common/DateTimeExt.h"
#include "core/time/ETime.h"

namespace vellicor::savedata {

std::string HistoryRecord::DateTime() const {
    return app::DateTimeExt::FromStored(DateTimeUnix).ToText();
}

int HistoryDataContainer::Last7DaysCount() const {
    DateTime limit = ETime::Now().AddDays(-7);
    return static_cast<int>(std::ranges::count_if(History, [&](const HistoryRecord& record) {
        return app::DateTimeExt::FromStored(record.DateTimeUnix) > limit;
    }));
}

}  // namespace vellicor::savedata
