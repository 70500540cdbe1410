#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"

#include "core/di/ProjectContext.h"
#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::savedata {

bool ClientCatalogAdditionalLevel::IsAvailableForIssue(int levelsAvailableBeforeDays) const {
    uint32_t limit = ToUnixTimestamp(ETime::Now().AddDays(-levelsAvailableBeforeDays));
    if (AvailableDate >= limit) return false;
    Ref<PlayerData> player = ProjectContext::GetInstance<PlayerData>();
    uint32_t date = 0;
    if (player->LevelsData().TryGetLastProgressDateByOrvilId(OrvilLevelId, date) && date >= limit) return false;
    return !player->AdditionalLevels().TryGetLastIssueDateByOrvilId(OrvilLevelId, date) || date < limit;
}

void ClientAdditionalLevelsCatalogProvider::GenerateCatalog() {
    DataContainer().AdditionalLevels = _adapter->GenerateClientCatalogAndShuffle();
    _wrapper->Write();
}

bool ClientAdditionalLevelsCatalogProvider::TryGetLevelsFromCurrentCatalog(
    int count, int levelsAvailableBeforeDays, std::vector<ClientCatalogAdditionalLevel>& levels, bool isForce) {
    levels.clear();
    std::vector<ClientCatalogAdditionalLevel>& catalog = DataContainer().AdditionalLevels;
    std::vector<size_t> drawn;
    for (size_t i = catalog.size(); i > 0 && static_cast<int>(levels.size()) < count; --i) {
        if (!isForce && !catalog[i - 1].IsAvailableForIssue(levelsAvailableBeforeDays)) continue;
        levels.push_back(catalog[i - 1]);
        drawn.push_back(i - 1);
    }
    if (static_cast<int>(levels.size()) < count) return false;
    for (size_t index : drawn) catalog.erase(catalog.begin() + static_cast<ptrdiff_t>(index));  // the last one first
    return true;
}

bool ClientAdditionalLevelsCatalogProvider::TryGetAdditionalLevels(int count, int levelsAvailableBeforeDays,
                                                                   std::vector<ClientCatalogAdditionalLevel>& levels) {
    if (TryGetLevelsFromCurrentCatalog(count, levelsAvailableBeforeDays, levels, false)) return true;
    GenerateCatalog();
    if (TryGetLevelsFromCurrentCatalog(count, levelsAvailableBeforeDays, levels, false)) return true;
    return TryGetLevelsFromCurrentCatalog(count, levelsAvailableBeforeDays, levels, true);
}

bool ClientAdditionalLevelsCatalogProvider::TryGetAdditionalLevel(int levelsAvailableBeforeDays,
                                                                  ClientCatalogAdditionalLevel& level) {
    std::vector<ClientCatalogAdditionalLevel> levels;
    if (!TryGetAdditionalLevels(1, levelsAvailableBeforeDays, levels)) return false;
    level = levels.front();
    return true;
}

void ClientAdditionalLevelsCatalogProvider::IssueLevel(int orvilId, DateTime issueDate) {
    if (_issueLevel) _issueLevel(orvilId, issueDate);
}

}  // namespace vellicor::savedata
