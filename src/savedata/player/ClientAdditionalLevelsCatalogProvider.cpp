/*
 * Draws bonus levels from the end of a stored list that is put in order anew before each draw. The
 * order depends on when the player last played or was issued each level, which is looked up
 * through PlayerData, so that must be available in the project context. A draw first accepts only
 * unseen levels, then falls back to a freshly generated list.
 */
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "core/extensions/DateTimeExtensions.h"
#include "core/extensions/StableSort.h"
#include "core/time/ETime.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::savedata {

uint32_t ClientCatalogAdditionalLevel::LastSeen() const {
    Ref<PlayerData> player = ProjectContext::GetInstance<PlayerData>();
    // Zeros stand for a level never played or issued, so the later of the two dates is 0 only if
    // neither is known.
    uint32_t played = 0, issued = 0;
    player->LevelsData().TryGetLastProgressDateByOrvilId(OrvilLevelId, played);
    player->AdditionalLevels().TryGetLastIssueDateByOrvilId(OrvilLevelId, issued);
    return std::max(played, issued);
}

bool ClientCatalogAdditionalLevel::IsAvailableForIssue(int levelsAvailableBeforeDays) const {
    // With 30 days, a level last seen 31 days ago can come again and one seen 10 days ago can't.
    // AvailableDate has to lie as far back too.
    return std::max(AvailableDate, LastSeen()) < ToUnixTimestamp(ETime::Now().AddDays(-levelsAvailableBeforeDays));
}

void ClientAdditionalLevelsCatalogProvider::GenerateCatalog() {
    DataContainer().AdditionalLevels = _adapter->GenerateClientCatalogAndShuffle();
    _wrapper->Write();
}

// The list is put in order with the next level at its end: one that the player never had, else the one from longest ago.
// Those that shouldn't come yet wait at its beginning.
bool ClientAdditionalLevelsCatalogProvider::TryGetLevelsFromCurrentCatalog(
    int count, int levelsAvailableBeforeDays, std::vector<ClientCatalogAdditionalLevel>& levels, bool isForce) {
    std::vector<ClientCatalogAdditionalLevel>& catalog = DataContainer().AdditionalLevels;
    if (std::ssize(catalog) < count) return false;
    const auto turn = [levelsAvailableBeforeDays](const ClientCatalogAdditionalLevel& level) {
        // Sorted upwards, a level seen at 900 comes after one seen at 1700, as -900 is greater
        // than -1700, and an unseen one with 0 comes last. The date is widened before the minus
        // because an unsigned value would wrap.
        return std::pair(level.IsAvailableForIssue(levelsAvailableBeforeDays), -int64_t{level.LastSeen()});
    };
    // A stable sort keeps the shuffled order among levels of equal turn.
    core::StableSortBy(catalog, turn);
    const auto last = catalog.end() - count;
    // This is the lowest of the levels to be drawn, so if it is available and unseen, those after
    // it are too.
    if (!isForce && count > 0 && turn(*last) != std::pair(true, int64_t{0})) return false;
    // Copied backwards so that the next level comes first, and before the erase, which ends these
    // iterators.
    levels.assign(catalog.rbegin(), std::reverse_iterator(last));
    catalog.erase(last, catalog.end());
    return true;
}

bool ClientAdditionalLevelsCatalogProvider::TryGetAdditionalLevels(int count, int levelsAvailableBeforeDays,
                                                                   std::vector<ClientCatalogAdditionalLevel>& levels) {
    if (TryGetLevelsFromCurrentCatalog(count, levelsAvailableBeforeDays, levels, false)) return true;
    GenerateCatalog();
    // The forced draw also takes levels seen before or not yet due, and fails only if the new list
    // is shorter than count.
    return TryGetLevelsFromCurrentCatalog(count, levelsAvailableBeforeDays, levels, true);
}

bool ClientAdditionalLevelsCatalogProvider::TryGetAdditionalLevel(int levelsAvailableBeforeDays,
                                                                  ClientCatalogAdditionalLevel& level) {
    std::vector<ClientCatalogAdditionalLevel> levels;
    if (!TryGetAdditionalLevels(1, levelsAvailableBeforeDays, levels)) return false;
    // Success means exactly one level was drawn, so front exists.
    level = levels.front();
    return true;
}

void ClientAdditionalLevelsCatalogProvider::IssueLevel(int orvilId, DateTime issueDate) {
    if (_issueLevel) _issueLevel(orvilId, issueDate);
}

}  // namespace vellicor::savedata
