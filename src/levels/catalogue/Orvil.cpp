/*
 * Joins the built-in levels, the regular catalogue and the bonus catalogue behind one object and
 * answers which levels there are. The constructor only creates the providers; Init makes them send
 * their requests. Reading levels doesn't have to wait for a reply, because a provider without a
 * catalogue loads a local one on first use.
 */
#include "levels/catalogue/Orvil.h"

#include "core/utils/ApplicationUtils.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "net/vunt/VuntContentProvider.h"

namespace vellicor::levels {

Orvil::Orvil(const OrvilInitializationData& data)
    : _builtInResources(data.BuiltInResources),
      _internet(data.InternetStateProvider),
      _link(data.RegularCatalogServerLink),
      _content(std::make_shared<net::VuntContentProvider>(data.Network, FileDataType::GameContent,
                                                          ApplicationUtils::GameResources() + "/vunt_cache")) {
    // Both providers write their tags and flags through this one controller, each to its own
    // fields.
    auto stored = std::make_shared<OrvilDataController>(data.SaveDataStorage);
    _regularCatalog = std::make_shared<OrvilRegularCatalogProvider>(data, stored);
    _bonusCatalog = std::make_shared<OrvilBonusCatalogProvider>(data, stored);
}

void Orvil::Init(Ref<savedata::AdditionalLevelsProvider> playersLevels, GroupsProvider regularGroupsProvider,
                 GroupsProvider bonusGroupsProvider) {
    _regularCatalog->Init(std::move(regularGroupsProvider));
    // The bonus side also needs the player's own list, because it merges catalogue changes into
    // it.
    _bonusCatalog->Init(playersLevels, std::move(bonusGroupsProvider));
}

void Orvil::ReloadRegularCatalogImmediate(int catalogId) {
    _regularCatalog->AttemptRequestCatalogImmediate(catalogId);
}

void Orvil::AddCatalogChangeBlocker(const Object* blocker) {
    // Blockers hold back the regular catalogue alone; the bonus catalogue isn't told about them.
    _regularCatalog->AddCatalogChangeBlocker(blocker);
}

void Orvil::RemoveCatalogChangeBlocker(const Object* blocker) {
    _regularCatalog->RemoveCatalogChangeBlocker(blocker);
}

// ---- Which levels there are ----

int Orvil::BuiltInLevelsCount() {
    return _builtInResources->LocalLevelsCount();
}

bool Orvil::TryGetBuiltInLevelId(int index, int& orvilId) {
    return _builtInResources->TryGetLevelOrvilIdByIndex(index, orvilId);
}

const std::vector<OrvilLevel>& Orvil::RegularCatalogLevels() {
    return _regularCatalog->Catalog().OrvilContentLevels->Levels;
}

levels::CdnCollection Orvil::RegularCatalogCdnCollection() {
    return _regularCatalog->Catalog().CdnData->CdnCollection;
}

LevelContentMeta Orvil::GetRegularLevel(int index) {
    const std::vector<OrvilLevel>& levels = RegularCatalogLevels();
    // A negative index becomes a huge unsigned number, so the single comparison below covers both
    // ends. With 100 levels, -1 and 100 both yield the content of a default level.
    const auto place = static_cast<size_t>(index);
    return (place < levels.size() ? levels[place] : OrvilLevel()).ContentAt(RegularCatalogCdnCollection());
}

const std::vector<OrvilBonusLevel>& Orvil::BonusCatalogLevels() {
    return _bonusCatalog->Catalog().OrvilContentLevels->Levels;
}

levels::CdnCollection Orvil::BonusCatalogCdnCollection() {
    return _bonusCatalog->Catalog().CdnData->CdnCollection;
}

bool Orvil::SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t& availableDate) {
    const OrvilBonusLevel* found = _bonusCatalog->Catalog().SearchByOrvilId(orvilId);
    if (!found) return false;
    // The bonus catalogue brings its own servers, so they must not be mixed up with those of the
    // regular one. If nothing is found, neither output is written.
    level = LevelContentMeta(found->LevelId, found->GetLevelCrc(), found->GetOpenedPreviewCrc(), LevelSubtype::Normal,
                             BonusCatalogCdnCollection(), found->Quality);
    availableDate = found->AvailableDate;
    return true;
}

}  // namespace vellicor::levels
