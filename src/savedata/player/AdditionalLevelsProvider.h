#pragma once

#include "engine/DateTime.h"
#include "savedata/records/AdditionalLevelsDataContainer.h"

namespace vellicor::savedata {

class ClientAdditionalLevelsCatalogProvider;

// The bonus levels in the gallery: they follow once every regular level is completed.
class AdditionalLevelsProvider : public Object {
public:
    AdditionalLevelsProvider(std::shared_ptr<ClientAdditionalLevelsCatalogProvider> clientCatalogProvider,
                             SaveDataStorage& storage);
    void Init();

    ClientAdditionalLevelsCatalogProvider& ClientCatalogProvider() { return *_clientCatalogProvider; }
    int LevelsCount() { return static_cast<int>(Data().AdditionalLevelDataModels.size()); }
    bool TryGetAdditionalLevelData(int indexInScroll, AdditionalLevelData& level);
    int GetIndexWithoutBonusLevels(int indexInScroll);  // the place among the regular levels alone

    // New levels for the gallery's places from `totalLevelsCount` on.
    bool TryToIssueAdditionalLevels(int count, int levelsAvailableBeforeDays, int totalLevelsCount);
    // Another level for a place whose own can't be had any more.
    bool TryToReplaceAdditionalLevel(int indexInScroll, int levelsAvailableBeforeDays, AdditionalLevelData& level);
    void IssueLevel(int orvilId, DateTime issueDate);
    bool TryGetLastIssueDateByOrvilId(int orvilId, uint32_t& lastIssueDate);

    int TotalCompletedLevelsCount() { return Data().TotalCompletedLevelsCount; }
    void SetTotalCompletedLevelsCount(int count);
    // Of the gallery to which these places belong.
    int CompletedLevelsCount() { return Data().CompletedLevelsCount; }
    void SetCompletedLevelsCount(int count);
    int PlacesBeforeBonusLevels(int regularLevelsCount);
    void ClearAll();
    void SaveIfMissing() { _wrapper->WriteIfMissing(); }

    storage::Bytes GetSyncBytes() { return _wrapper->GetBytes(); }
    void UpdateLevelsDataContainer(std::shared_ptr<AdditionalLevelsDataContainer> received);

private:
    AdditionalLevelsDataContainer& Data() { return *_wrapper->Data(); }
    std::vector<AdditionalLevelData>::iterator PlaceOf(int indexInScroll);

    std::shared_ptr<ClientAdditionalLevelsCatalogProvider> _clientCatalogProvider;
    std::shared_ptr<AdditionalLevelsDataWrapper> _wrapper;
};

}  // namespace vellicor::savedata
