/*
 * Connects the registered providers with the destinations. Outgoing data is packed once by the
 * builder, and each destination gets the same requests; incoming records go to the handler, whose
 * events come back here and lead to a new upload once copies have been applied. Local-to-remote
 * sync points have an effect here only between Initialize and DoFinalize.
 */
#include "savedata/sync/SyncDataManager.h"

#include <algorithm>

#include "engine/Application.h"
#include "platform/config/IConfigController.h"
#include "savedata/sync/SyncDataPoint.h"

namespace vellicor::savedata {

SyncDataManager::SyncDataManager(Ref<platform::IJexoAppController> appController, Destinations destinations,
                                 std::shared_ptr<SyncDataManagerLocalData> localData,
                                 Ref<platform::IConfigController> config,
                                 std::shared_ptr<ISyncCustomProfileDeserializer> customDeserializer)
    : _destinations(std::move(destinations)),
      _localData(std::move(localData)),
      _config(std::move(config)),
      _handler(*this, std::move(appController), std::move(customDeserializer)) {}

void SyncDataManager::AddSyncDataProvider(std::shared_ptr<ISyncDataProvider> provider) {
    if (TryGetProvider(provider->DataKey())) {
        throw std::invalid_argument("There is a sync provider for " + provider->DataKey() + " already");
    }
    _providers.push_back(std::move(provider));
}

std::vector<std::string> SyncDataManager::DataKeys() const {
    std::vector<std::string> keys;
    for (const auto& provider : _providers) keys.push_back(provider->DataKey());
    return keys;
}

ISyncDataProvider* SyncDataManager::TryGetProvider(const std::string& dataKey) const {
    auto found = std::ranges::find(_providers, dataKey, &ISyncDataProvider::DataKey);
    return found == _providers.end() ? nullptr : found->get();
}

void SyncDataManager::Initialize() {
    _isEnabled = _config->GetConfigValue("sync_enabled", 1) == 1;
    // With the module off, the stored permission goes back to NotInitialized (0), and nothing
    // below is subscribed or started.
    if (!_isEnabled) return _localData->SetSyncCloudPermissionStateByte(0);
    App().Quitting.Add(this, &SyncDataManager::DoFinalize);
    _handler.Initialize();
    SyncDataPoint::OnSyncLocalToRemote().Add(this, &SyncDataManager::RequestSync);
    _handler.DataApplied.Add(this, &SyncDataManager::HandleDataApplied);
    _handler.DataReceived.Add(this, &SyncDataManager::HandleDataReceived);
    // The destinations start last, so that records which one hands in during its own Initialize
    // find the handler initialized and its events connected.
    for (const auto& destination : _destinations) destination->Initialize(*this);
    OnInitialized();
}

void SyncDataManager::DoFinalize() {
    for (const auto& destination : _destinations) destination->DoFinalize();
    App().Quitting.Remove(this, &SyncDataManager::DoFinalize);
    SyncDataPoint::OnSyncLocalToRemote().Remove(this, &SyncDataManager::RequestSync);
    _handler.DoFinalize();
}

bool SyncDataManager::CanSync() {
    return std::ranges::any_of(_destinations, &ISyncDestinationManager::IsSyncAllowed);
}

void SyncDataManager::RequestSync() {
    // One allowed destination is enough: the requests then go to all of them, also to one whose
    // own IsSyncAllowed returned false. The declined call is made only if none allows the sync.
    if (!CanSync()) {
        for (const auto& destination : _destinations) destination->OnSyncToRemoteDeclined();
        return;
    }
    const std::vector<SyncToRemoteRequest> requests = _builder.PrepareSyncData();
    for (const auto& destination : _destinations) destination->SyncToRemote(requests);
}

void SyncDataManager::HandleDataApplied() {
    // Raised before RequestSync collects the providers' data, so what listeners change during the
    // event is part of the upload.
    OnDataApplied();
    RequestSync();
}

}  // namespace vellicor::savedata
