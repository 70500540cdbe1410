/*
 * Turns the provider's sign-in result and the player's switch into one stored permission state and
 * tells listeners of changes. Initialize attaches the provider and lets the subclass settle the
 * stored state, and OnProviderInitialized settles it again if the first result comes later. The
 * state lives only in the local data, so each check reads what was last written there.
 */
#include "savedata/sync/cloud/SyncCloudPermissionControllers.h"

#include "savedata/sync/SyncAnalytics.h"
#include "savedata/sync/SyncDataManagerLocalData.h"
#include "savedata/sync/cloud/SyncCloudPermissionProviders.h"

namespace vellicor::savedata {

void SyncCloudPermissionControllerBase::Initialize(std::shared_ptr<ISyncCloudPermissionProvider> provider) {
    _permissionProvider = std::move(provider);
    _permissionProvider->Initialize();
    // Subscribing after the provider's own Initialize means that a result raised inside that call
    // is not heard here. ConfigureState picks it up through IsInitialized instead.
    _permissionProvider->Initialized.Add(this, &SyncCloudPermissionControllerBase::OnProviderInitialized);
    ConfigureState();
}

SyncCloudPermissionState SyncCloudPermissionControllerBase::PermissionState() const {
    return static_cast<SyncCloudPermissionState>(_localData->SyncCloudPermissionStateByte());
}

void SyncCloudPermissionControllerBase::SetPermissionState(SyncCloudPermissionState state) {
    _localData->SetSyncCloudPermissionStateByte(static_cast<uint8_t>(state));
}

void SyncCloudPermissionControllerBase::FollowProvider() {
    using enum SyncCloudPermissionState;
    SyncCloudPermissionState state = NotInitialized;
    // Without a provider, or before its first result, a stored Allowed falls back to
    // NotInitialized, so nothing syncs on an old answer.
    if (_permissionProvider && _permissionProvider->IsInitialized()) {
        state = _permissionProvider->IsAllowed() ? Allowed : Declined;
    }
    if (state != PermissionState()) SetPermissionState(state);
}

void SyncCloudPermissionControllerFull::ConfigureState() {
    // A stored Declined outlives a restart even if the player is signed in, and only
    // SetSyncPermission(true) leads out of it.
    if (PermissionState() != SyncCloudPermissionState::Declined) FollowProvider();
}

void SyncCloudPermissionControllerFull::OnProviderInitialized() {
    if (PermissionState() != SyncCloudPermissionState::NotInitialized) return;
    FollowProvider();
    StateUpdated();
}

void SyncCloudPermissionControllerFull::SetSyncPermission(bool isOn) {
    using enum SyncCloudPermissionState;
    if (PermissionState() == NotInitialized || PermissionState() == (isOn ? Allowed : Declined)) return;
    isOn ? Activate() : Deactivate();
}

void SyncCloudPermissionControllerFull::Activate() {
    if (!_permissionProvider) return OnAccessAnswered(false);
    if (_permissionProvider->IsAllowed()) return OnAccessAnswered(true);
    _permissionProvider->TryGetAccess(WhileAlive(this, &SyncCloudPermissionControllerFull::OnAccessAnswered));
}

void SyncCloudPermissionControllerFull::OnAccessAnswered(bool success) {
    if (success) {
        SyncAnalytics::LogSyncSettingOn();
        // The state must be written before PermissionGranted, because the cloud destination starts
        // a fetch inside that event and checks the permission first.
        SetPermissionState(SyncCloudPermissionState::Allowed);
        PermissionGranted();
    }
    StateUpdated();
}

void SyncCloudPermissionControllerFull::Deactivate() {
    SyncAnalytics::LogSyncSettingOff();
    SetPermissionState(SyncCloudPermissionState::Declined);
    PermissionRevoked();
    StateUpdated();
}

bool SyncCloudPermissionControllerSystem::IsSyncAllowed() {
    // Each query reads the sign-in afresh, so a sign-out counts at once. This may write the state,
    // but raises no StateUpdated.
    ConfigureState();
    return SyncCloudPermissionControllerBase::IsSyncAllowed();
}

}  // namespace vellicor::savedata
