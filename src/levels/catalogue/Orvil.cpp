#include "levels/catalogue/Orvil.h"

#include <cstdlib>

#include "engine/Node.h"
#include "engine/drawing/Sprite.h"
#include "levels/catalogue/LevelPreview.h"
#include "levels/catalogue/OrvilBuiltInResources.h"

namespace vellicor::levels {

using app::DownloadErrorReason;

Orvil::Orvil(std::shared_ptr<OrvilBuiltInResources> builtInResources, savedata::SaveDataStorage& storage)
    : _builtInResources(std::move(builtInResources)) {
    auto data = std::make_shared<OrvilDataController>(storage);
    _regularCatalog = std::make_shared<OrvilRegularCatalogProvider>(data);
    _bonusCatalog = std::make_shared<OrvilBonusCatalogProvider>(data);
}

void Orvil::Init(Ref<savedata::AdditionalLevelsProvider> playersLevels, GroupsProvider regularGroupsProvider,
                 GroupsProvider bonusGroupsProvider) {
    _regularGroupsProvider = std::move(regularGroupsProvider);
    _bonusGroupsProvider = std::move(bonusGroupsProvider);
    _bonusCatalog->Init(playersLevels);
}

// ---- Which levels there are ----

int Orvil::BuiltInLevelsCount() {
    return _builtInResources->LocalLevelsCount();
}

bool Orvil::TryGetBuiltInLevelId(int index, int& orvilId) {
    return _builtInResources->TryGetLevelOrvilIdByIndex(index, orvilId);
}

int Orvil::RegularCatalogLevelsCount() {
    return static_cast<int>(_regularCatalog->Catalog().OrvilContentLevels->Levels.size());
}

LevelContentMeta Orvil::GetRegularLevel(int index) {
    const std::vector<OrvilLevel>& levels = _regularCatalog->Catalog().OrvilContentLevels->Levels;
    const OrvilLevel level =
        index < static_cast<int>(levels.size()) ? levels[static_cast<size_t>(index)] : OrvilLevel();
    return LevelContentMeta(level.LevelId, level.GetLevelCrc(), level.GetOpenedPreviewCrc(), level.GetLevelSubtype(),
                            RegularCatalogCdnCollection(), level.Quality);
}

levels::CdnCollection Orvil::RegularCatalogCdnCollection() {
    return _regularCatalog->Catalog().CdnData->CdnCollection;
}

bool Orvil::SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t& availableDate) {
    const OrvilBonusCatalogServerData& catalog = _bonusCatalog->Catalog();
    const OrvilBonusLevel* found = catalog.SearchByOrvilId(orvilId);
    if (!found) return false;
    level = LevelContentMeta(found->LevelId, found->GetLevelCrc(), found->GetOpenedPreviewCrc(), LevelSubtype::Normal,
                             catalog.CdnData->CdnCollection, found->Quality);
    availableDate = found->AvailableDate;
    return true;
}

// ---- Content ----

void Orvil::CacheProgressionLevel(const LevelContentMeta& meta, const Action& onSuccess, const Action& onFailed) {
    Call(_builtInResources->HasLevel(std::abs(meta.Id)) ? onSuccess : onFailed);
}

void Orvil::CacheProgressionLevelPreview(const LevelContentMeta&) {}

void Orvil::GetLevel(const LevelContentMeta& meta, const LevelCallback& callback) {
    std::shared_ptr<Node> levelObject;
    const bool isBuiltIn = _builtInResources->TryGetLevel(meta.Id, levelObject);
    if (!callback) return;
    const auto reason = levelObject ? DownloadErrorReason::None
                        : isBuiltIn ? DownloadErrorReason::Content
                                    : DownloadErrorReason::Server;
    callback(std::move(levelObject), reason);
}

void Orvil::GetLevelPreview(const LevelContentRequestData& request, const PreviewCallback& callback) {
    std::shared_ptr<LevelPreview> preview;
    _builtInResources->TryGetPreview(request.LevelId, preview);
    if (callback) callback(std::move(preview));
}

void Orvil::ClearLevel(int) {}

}  // namespace vellicor::levels
