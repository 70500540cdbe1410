/*
 * Keeps the bonus levels as a list ordered by place in the gallery, and beside it a table of when
 * each level id was last issued. Lookups go through PlaceOf, a binary search, so every change must
 * leave the list in order of IndexInScroll. New levels are drawn from the client catalogue, which
 * reads the issue dates kept here to choose what comes next. Changes go into the wrapper's data in
 * memory first and are then written.
 */
#include "savedata/player/AdditionalLevelsProvider.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"

namespace vellicor::savedata {

AdditionalLevelsProvider::AdditionalLevelsProvider(
    std::shared_ptr<ClientAdditionalLevelsCatalogProvider> clientCatalogProvider, SaveDataStorage& storage)
    : _clientCatalogProvider(std::move(clientCatalogProvider)),
      _wrapper(AdditionalLevelsDataWrapper::Create(storage)) {}

void AdditionalLevelsProvider::Init() {
    // Until this has run, the catalogue provider's own IssueLevel has no callback and does
    // nothing.
    _clientCatalogProvider->SetIssueCallback(WhileAlive(this, &AdditionalLevelsProvider::IssueLevel));
}

// The first level at the place or beyond.
std::vector<AdditionalLevelData>::iterator AdditionalLevelsProvider::PlaceOf(int indexInScroll) {
    return std::ranges::lower_bound(Data().AdditionalLevelDataModels, indexInScroll, {},
                                    &AdditionalLevelData::IndexInScroll);
}

bool AdditionalLevelsProvider::TryGetAdditionalLevelData(int indexInScroll, AdditionalLevelData& level) {
    auto place = PlaceOf(indexInScroll);
    if (place == Data().AdditionalLevelDataModels.end() || place->IndexInScroll != indexInScroll) return false;
    level = *place;
    return true;
}

int AdditionalLevelsProvider::GetIndexWithoutBonusLevels(int indexInScroll) {
    // Subtracts the bonus levels that stand before the place: with bonus levels at 5 and 8, place
    // 9 becomes 9 - 2 = 7.
    return indexInScroll - static_cast<int>(PlaceOf(indexInScroll) - Data().AdditionalLevelDataModels.begin());
}

bool AdditionalLevelsProvider::TryToIssueAdditionalLevels(int count, int levelsAvailableBeforeDays,
                                                          int totalLevelsCount) {
    std::vector<ClientCatalogAdditionalLevel> drawn;
    // A count of 0 succeeds with an empty draw, which ends here so that nothing is written.
    if (!_clientCatalogProvider->TryGetAdditionalLevels(count, levelsAvailableBeforeDays, drawn) || drawn.empty()) {
        return false;
    }
    AdditionalLevelsDataContainer& data = Data();
    uint32_t now = ToUnixTimestamp(ETime::Now());
    for (const ClientCatalogAdditionalLevel& level : drawn) {
        // From a totalLevelsCount of 40, three levels take places 40, 41 and 42. The dates are set
        // directly because IssueLevel would write the record once for each level.
        data.AdditionalLevelDataModels.push_back({totalLevelsCount++, level.OrvilLevelId});
        data.LastIssueDateByOrvilId[level.OrvilLevelId] = now;
    }
    data.Sort();
    _wrapper->Write();
    return true;
}

bool AdditionalLevelsProvider::TryToReplaceAdditionalLevel(int indexInScroll, int levelsAvailableBeforeDays,
                                                           AdditionalLevelData& level) {
    ClientCatalogAdditionalLevel drawn;
    if (!_clientCatalogProvider->TryGetAdditionalLevel(levelsAvailableBeforeDays, drawn)) return false;
    level = {indexInScroll, drawn.OrvilLevelId};
    std::vector<AdditionalLevelData>& levels = Data().AdditionalLevelDataModels;
    auto place = PlaceOf(indexInScroll);
    if (place != levels.end() && place->IndexInScroll == indexInScroll) {
        *place = level;
    } else {
        // PlaceOf gave the first level beyond this place, so inserting before it keeps the order
        // without sorting.
        levels.insert(place, level);
    }
    // This also saves the list changed above, since IssueLevel writes the record that holds both.
    IssueLevel(level.OrvilId, ETime::Now());
    return true;
}

void AdditionalLevelsProvider::IssueLevel(int orvilId, DateTime issueDate) {
    Data().LastIssueDateByOrvilId[orvilId] = ToUnixTimestamp(issueDate);
    _wrapper->Write();
}

bool AdditionalLevelsProvider::TryGetLastIssueDateByOrvilId(int orvilId, uint32_t& lastIssueDate) {
    auto& dates = Data().LastIssueDateByOrvilId;
    auto found = dates.find(orvilId);
    if (found != dates.end() && MoveToNowIfWrong(found->second)) _wrapper->Write();
    // A level without a date gives 0, which the catalogue's ordering takes as never issued.
    lastIssueDate = found == dates.end() ? 0 : found->second;
    return found != dates.end();
}

void AdditionalLevelsProvider::SetTotalCompletedLevelsCount(int count) {
    Data().TotalCompletedLevelsCount = count;
    _wrapper->Write();
}

void AdditionalLevelsProvider::SetCompletedLevelsCount(int count) {
    Data().CompletedLevelsCount = count;
    _wrapper->Write();
}

int AdditionalLevelsProvider::PlacesBeforeBonusLevels(int regularLevelsCount) {
    const std::vector<AdditionalLevelData>& levels = Data().AdditionalLevelDataModels;
    // The list is in order, so its front holds the lowest bonus place.
    return levels.empty() ? regularLevelsCount : levels.front().IndexInScroll;
}

void AdditionalLevelsProvider::ClearAll() {
    Data().AdditionalLevelDataModels.clear();
    Data().LastIssueDateByOrvilId.clear();
    _wrapper->Write();
}

void AdditionalLevelsProvider::UpdateLevelsDataContainer(std::shared_ptr<AdditionalLevelsDataContainer> received) {
    // Received data may come in another order than PlaceOf needs. Sort it before the move, which
    // leaves this pointer empty; it must not be null.
    received->Sort();
    _wrapper->SetNewData(std::move(received));
    _wrapper->Write();
}

}  // namespace vellicor::savedata
