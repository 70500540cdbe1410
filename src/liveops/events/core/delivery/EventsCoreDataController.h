#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "liveops/events/core/records/CoreRecords.h"
#include "storage/local/DataWrapper.h"

namespace vellicor::events {

// Keeps what is known about the cached configuration. It writes only when something changes.
class EventsCoreDataController : public storage::LazyDataWrapper<EventsCoreData> {
public:
    static constexpr const char* FileName = "core_data";

    std::string Etag() { return Data()->Etag; }
    bool IsPruned(uint32_t eventTypeId) { return std::ranges::count(Data()->PrunedTypeIds, eventTypeId) > 0; }

    void SetEtag(const std::string& etag) {
        if (std::exchange(Data()->Etag, etag) != etag) Write();
    }

    void ClearPrunedTypeIds() {
        if (!std::exchange(Data()->PrunedTypeIds, {}).empty()) Write();
    }

    // Also drops the tag, so that the service answers in full.
    void MarkClearConfigRequested(const std::vector<uint32_t>& typeIds) {
        if (typeIds.empty()) return;
        bool isChanged = !std::exchange(Data()->Etag, {}).empty();
        for (uint32_t id : typeIds) {
            if (IsPruned(id)) continue;
            Data()->PrunedTypeIds.push_back(id);
            isChanged = true;
        }
        if (isChanged) Write();
    }
};

}  // namespace vellicor::events
