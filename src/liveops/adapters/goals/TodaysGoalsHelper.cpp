/*
 * Looks a secret level up in the catalogue of its goals package: the bytes come from the goals'
 * public API, are parsed anew on each call and searched by level id.
 */
#include "liveops/adapters/goals/TodaysGoalsHelper.h"

#include "levels/catalogue/PackCatalog.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/goals/TodaysGoalsPublicApi.h"

namespace vellicor::adapters {

bool TodaysGoalsHelper::TryGetLevel(const std::string& packId, int levelId, levels::LevelContentMeta& level) {
    const auto bytes = _wrapper->Controller().PublicApi().GetResourceBytes(packId, levels::CatalogResourceName);
    // A missing resource is read as empty bytes, so it needs no branch of its own.
    const auto catalog = levels::ReadPackCatalog(bytes.value_or(storage::Bytes()), "TDG Catalog");
    if (!catalog || !catalog->OrvilContentLevels) return false;
    const std::vector<levels::OrvilLevel>& listed = catalog->OrvilContentLevels->Levels;
    const auto found = std::ranges::find(listed, levelId, &levels::OrvilLevel::LevelId);
    if (found == listed.end()) return false;
    // The output is written only on success; the CDN collection is optional and passed as null if
    // absent.
    level = found->ContentAt(catalog->CdnData ? catalog->CdnData->CdnCollection : nullptr);
    return true;
}

}  // namespace vellicor::adapters
