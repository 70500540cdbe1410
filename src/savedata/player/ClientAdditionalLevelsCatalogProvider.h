#pragma once

#include <functional>

#include "engine/DateTime.h"
#include "savedata/player/IAdditionalLevelsAdapter.h"
#include "savedata/records/ClientAdditionalLevelsCatalog.h"

namespace vellicor::savedata {

// Draws bonus levels: those that the player hasn't had yet, then those from longest ago. What was drawn leaves the
// catalogue in memory; whoever draws decides whether to write it.
class ClientAdditionalLevelsCatalogProvider : public Object {
public:
    using IssueCallback = std::function<void(int orvilId, DateTime issueDate)>;

    ClientAdditionalLevelsCatalogProvider(std::shared_ptr<IAdditionalLevelsAdapter> adapter, SaveDataStorage& storage)
        : _adapter(std::move(adapter)), _wrapper(ClientAdditionalLevelsCatalogWrapper::Create(storage)) {}

    ClientAdditionalLevelsCatalog& DataContainer() { return *_wrapper->Data(); }
    void SaveDataContainer() { _wrapper->Write(); }
    void GenerateCatalog();  // anew from the whole bonus catalogue

    // Exactly that many levels, else false. When too few are new to the player the catalogue starts anew.
    bool TryGetAdditionalLevels(int count, int levelsAvailableBeforeDays,
                                std::vector<ClientCatalogAdditionalLevel>& levels);
    bool TryGetAdditionalLevel(int levelsAvailableBeforeDays, ClientCatalogAdditionalLevel& level);

    void SetIssueCallback(IssueCallback issueLevel) { _issueLevel = std::move(issueLevel); }
    void IssueLevel(int orvilId, DateTime issueDate);

private:
    bool TryGetLevelsFromCurrentCatalog(int count, int levelsAvailableBeforeDays,
                                        std::vector<ClientCatalogAdditionalLevel>& levels, bool isForce);

    std::shared_ptr<IAdditionalLevelsAdapter> _adapter;
    std::shared_ptr<ClientAdditionalLevelsCatalogWrapper> _wrapper;
    IssueCallback _issueLevel;
};

}  // namespace vellicor::savedata
