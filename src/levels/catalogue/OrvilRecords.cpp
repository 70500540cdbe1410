/*
 * Holds the rules for catalogue records: when one is valid, what an empty one contains, and how a
 * bonus level is found by its id. The regular and the bonus catalogue share two templates, which
 * rely on both using the same member names.
 */
#include "levels/catalogue/OrvilRecords.h"

#include "app/common/EDebugUtils.h"
#include "levels/model/LevelCategories.h"

namespace vellicor::levels {

namespace {

template <class Catalog>
bool HasAddressesAndLevels(const Catalog& catalog) {
    // The order matters, as each pointer is checked before it is followed. An empty list of
    // servers passes, an empty list of levels doesn't.
    return catalog.CdnData && catalog.CdnData->CdnCollection && catalog.OrvilContentLevels &&
           !catalog.OrvilContentLevels->Levels.empty();
}

template <class Catalog>
Catalog MakeEmpty() {
    // Both records exist, so readers can follow the pointers, but without levels IsValid still
    // returns false.
    Catalog catalog;
    catalog.CdnData = std::make_shared<CdnData>(CdnData{std::make_shared<std::vector<std::string>>()});
    // The element type differs: OrvilContentLevels for the regular catalogue,
    // OrvilContentBonusLevels for the bonus one.
    catalog.OrvilContentLevels = std::make_shared<typename decltype(catalog.OrvilContentLevels)::element_type>();
    return catalog;
}

}  // namespace

LevelSubtype OrvilLevel::GetLevelSubtype() const {
    // In here LevelSubtype is the raw byte member, whereas the return type is the namespace's
    // LevelSubtype.
    return LevelSubtypesMap::GetLevelSubtype(LevelSubtype);
}

LevelContentMeta OrvilLevel::ContentAt(levels::CdnCollection servers) const {
    return LevelContentMeta(LevelId, GetLevelCrc(), GetOpenedPreviewCrc(), GetLevelSubtype(), std::move(servers),
                            Quality);
}

bool OrvilRegularCatalogServerData::IsValid() const {
    return HasAddressesAndLevels(*this);
}

OrvilRegularCatalogServerData OrvilRegularCatalogServerData::Empty() {
    return MakeEmpty<OrvilRegularCatalogServerData>();
}

bool OrvilBonusCatalogServerData::IsValid() const {
    return HasAddressesAndLevels(*this);
}

OrvilBonusCatalogServerData OrvilBonusCatalogServerData::Empty() {
    return MakeEmpty<OrvilBonusCatalogServerData>();
}

const OrvilBonusLevel* OrvilBonusCatalogServerData::SearchByOrvilId(int orvilId) const {
    // The index is built by the first search and needs OrvilContentLevels to be set, as it is in a
    // valid or an Empty catalogue.
    if (!_bonusLevels) {
        _bonusLevels.emplace();
        for (const OrvilBonusLevel& level : OrvilContentLevels->Levels) {
            // try_emplace leaves an existing entry alone, so the first level keeps the id and the
            // later one is just reported.
            if (_bonusLevels->try_emplace(level.LevelId, &level).second) continue;
            app::EDebugUtils::LogToLocalAndAnalytics("bonus_catalog", "LevelID:" + std::to_string(level.LevelId),
                                                     "got duplicate in catalog", app::GameHandledReason::invalid_value);
        }
    }
    auto found = _bonusLevels->find(orvilId);
    return found == _bonusLevels->end() ? nullptr : found->second;
}

const storage::SerializationFacade& OrvilDataFacade() {
    // Built on the first call and shared by later ones.
    static const auto facade = storage::SerializationFacade::Of<OrvilCollectionsData, OrvilRegularCatalogServerData,
                                                                OrvilBonusCatalogServerData>("OrvilDataFacade");
    return facade;
}

}  // namespace vellicor::levels
