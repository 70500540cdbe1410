#pragma once

#include "savedata/sync/ISyncPermission.h"

namespace vellicor::savedata {

class ISyncCloudPermissionProvider;
class SyncDataManagerLocalData;

// Keeps the permission to save progress in the cloud, which lasts from run to run. It is NotInitialized until the first
// sign-in result, and Declined if the player says so or nobody is signed in. NotSet comes from older versions.
class SyncCloudPermissionControllerBase : public Object {
public:
    explicit SyncCloudPermissionControllerBase(std::shared_ptr<SyncDataManagerLocalData> localData)
        : _localData(std::move(localData)) {}
    void Initialize(std::shared_ptr<ISyncCloudPermissionProvider> provider);

    SyncCloudPermissionState PermissionState() const;
    void SetPermissionState(SyncCloudPermissionState state);  // raises no event
    virtual bool IsSyncAllowed() { return PermissionState() == SyncCloudPermissionState::Allowed; }
    // The player's switch. Switching on may open the device's sign-in; StateUpdated follows even if that fails.
    virtual void SetSyncPermission(bool isOn) = 0;

    // The cloud destination subscribes before anybody else can, so it hears of a change first.
    Event<> PermissionGranted, PermissionRevoked, PermissionRestricted;
    Event<> StateUpdated;

protected:
    virtual void ConfigureState() = 0;
    virtual void OnProviderInitialized() = 0;
    void FollowProvider();  // sets the state to what the provider says now

    std::shared_ptr<ISyncCloudPermissionProvider> _permissionProvider;  // null while the cloud is switched off

private:
    std::shared_ptr<SyncDataManagerLocalData> _localData;
};

// Needs both the sign-in and the player's switch.
class SyncCloudPermissionControllerFull : public SyncCloudPermissionControllerBase {
public:
    using SyncCloudPermissionControllerBase::SyncCloudPermissionControllerBase;
    void SetSyncPermission(bool isOn) override;

private:
    void ConfigureState() override;
    void OnProviderInitialized() override;
    void Activate();
    void OnAccessAnswered(bool success);
    void Deactivate();
};

// Follows the sign-in alone.
class SyncCloudPermissionControllerSystem : public SyncCloudPermissionControllerBase {
public:
    using SyncCloudPermissionControllerBase::SyncCloudPermissionControllerBase;
    bool IsSyncAllowed() override;
    void SetSyncPermission(bool) override {}

private:
    void ConfigureState() override { FollowProvider(); }
    void OnProviderInitialized() override { ConfigureState(); }
};

}  // namespace vellicor::savedata
