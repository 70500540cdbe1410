/*
 * Finds one level of a live event by reading the event's pack as a catalogue and searching it for
 * the requested id. The class keeps nothing between calls, so a lookup starts from the pack's
 * bytes.
 */
#include "levels/catalogue/EventsCoreOrvilHelper.h"

#include <algorithm>

#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "core/extensions/ParseWhole.h"
#include "levels/catalogue/PackCatalog.h"

namespace vellicor::levels {

std::shared_ptr<OrvilRegularCatalogServerData> EventsCoreOrvilHelper::TryGetCatalog(
    const events::EventPlayRequest& request) {
    return ReadPackCatalog(app::OptionalService<app::IEventsAdapterApi>().GetBytesFromLevelPack(request),
                           "Events Core Catalog");
}

bool EventsCoreOrvilHelper::TryGetLevel(const events::EventPlayRequest& request, LevelContentMeta& level) {
    const auto catalog = TryGetCatalog(request);
    if (!catalog || !catalog->OrvilContentLevels) return false;
    int id = 0;
    // The id arrives as text. If it isn't wholly a number, the level counts as not found, and
    // `level` stays untouched.
    if (!ParseWhole(request.LevelId, id)) return false;
    const std::vector<OrvilLevel>& levels = catalog->OrvilContentLevels->Levels;
    const auto found = std::ranges::find(levels, id, &OrvilLevel::LevelId);
    if (found == levels.end()) return false;
    // A pack without server data still succeeds; its content then carries a null collection.
    level = found->ContentAt(catalog->CdnData ? catalog->CdnData->CdnCollection : nullptr);
    return true;
}

}  // namespace vellicor::levels
