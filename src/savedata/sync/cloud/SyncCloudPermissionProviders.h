#pragma once

#include "engine/Event.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::savedata {

using SyncCloudPermissionCallbackDelegate = std::function<void(bool success)>;

// Tells whether the device grants access to its cloud.
class ISyncCloudPermissionProvider : public Object {
public:
    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
    virtual bool IsAllowed() = 0;
    virtual void TryGetAccess(SyncCloudPermissionCallbackDelegate callback) = 0;

    Event<> Initialized;
};

// Grants access while the player is signed in to the games service. It is initialised by the first sign-in result.
class SyncCloudPermissionProviderAndroid : public ISyncCloudPermissionProvider {
public:
    void Initialize() override;
    bool IsInitialized() const override { return _isInitialized; }
    bool IsAllowed() override;
    void TryGetAccess(SyncCloudPermissionCallbackDelegate callback) override;

private:
    void OnFirstResult(platform::SignInStatus);
    void OnAccessResult(platform::SignInStatus status);

    bool _isInitialized = false;
    SyncCloudPermissionCallbackDelegate _onAccess;
};

// Stands in on a device without a cloud.
class SyncCloudPermissionProviderMock : public ISyncCloudPermissionProvider {
public:
    void Initialize() override { Initialized(); }
    bool IsInitialized() const override { return true; }
    bool IsAllowed() override { return false; }
    void TryGetAccess(SyncCloudPermissionCallbackDelegate callback) override { callback(false); }
};

}  // namespace vellicor::savedata
