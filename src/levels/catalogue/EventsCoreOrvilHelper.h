#pragma once

#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/OrvilRecords.h"

namespace vellicor::levels {

// Finds the levels of live events. Each event's level pack is a regular catalogue of its own.
class EventsCoreOrvilHelper : public IEventsCoreLevels {
public:
    // Returns null, and reports why, if the event has no readable pack.
    static std::shared_ptr<OrvilRegularCatalogServerData> TryGetCatalog(const events::EventPlayRequest& request);

    bool TryGetLevel(const events::EventPlayRequest& request, LevelContentMeta& level) override;
};

}  // namespace vellicor::levels
