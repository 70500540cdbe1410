/*
 * Adapts the cloud destination to ISyncPermission, so that screens need not know the destination.
 * Permission calls go straight to its permission controller, and the events of both are raised
 * again here. It holds no permission state of its own.
 */
#pragma once

#include "savedata/sync/ISyncPermission.h"
#include "savedata/sync/cloud/CloudUtils.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"

namespace vellicor::savedata {

// Shows the cloud destination's permission and alerts to the screens.
class CloudPermission : public ISyncPermission {
public:
    explicit CloudPermission(Ref<SyncDestinationManagerCloud> cloud) : _cloud(std::move(cloud)) {
        _cloud->PermissionController().StateUpdated.AddCall(this, [this] { StateUpdated(); });
        _cloud->Alert.AddCall(this, [this](SyncCloudAlertType type) { Alert(type); });
    }

    // Any state other than Allowed counts as not allowed.
    bool IsAllowed() override { return PermissionState() == SyncCloudPermissionState::Allowed; }
    SyncCloudPermissionState PermissionState() override { return _cloud->PermissionController().PermissionState(); }
    void SetSyncPermission(bool isAllowed) override { _cloud->PermissionController().SetSyncPermission(isAllowed); }
    // The windows manager is a reference, so the helper's null check cannot fail here; an alert
    // without a popup is silently ignored.
    void ShowAlert(SyncCloudAlertType type, ui::IWindowsManager& windows, Action soundRequest, bool overrideSorting,
                   int sortingIndex) override {
        CloudUtils::ShowAlert(type, &windows, std::move(soundRequest), overrideSorting, sortingIndex);
    }

private:
    Ref<SyncDestinationManagerCloud> _cloud;
};

}  // namespace vellicor::savedata
