#pragma once

#include <cstdint>

#include "engine/Event.h"
#include "engine/Object.h"

namespace vellicor::ui {
class IWindowsManager;
}  // namespace vellicor::ui

namespace vellicor::savedata {

enum class SyncCloudPermissionState : uint8_t { NotInitialized = 0, Allowed = 1, Declined = 2, NotSet = 3 };
enum class SyncCloudAlertType { IosUnauthorized = 0, PermissionGranted = 1 };

// Whether the player lets the game keep its progress in the cloud. Without cloud saves it is never allowed.
class ISyncPermission : public Object {
public:
    virtual bool IsAllowed() { return false; }
    virtual SyncCloudPermissionState PermissionState() { return SyncCloudPermissionState::NotInitialized; }
    virtual void SetSyncPermission(bool isAllowed) {}
    Event<> StateUpdated;  // also raised when a request was refused and the state has stayed

    // The cloud has something to tell the player. The screen that listens shows it with ShowAlert.
    Event<SyncCloudAlertType> Alert;
    virtual void ShowAlert(SyncCloudAlertType type, ui::IWindowsManager& windows, Action soundRequest,
                           bool overrideSorting, int sortingIndex) {}
};

}  // namespace vellicor::savedata
