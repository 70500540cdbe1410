#pragma once

#include <string>

#include "savedata/sync/ISyncPermission.h"

namespace vellicor::ui {
struct JexoPopupData;
}  // namespace vellicor::ui

namespace vellicor::savedata {

enum class CloudHandlerErrors;

struct CloudUtils {
    // Opens the standard popup for an alert of the cloud. Returns false if there is no windows manager or no such popup.
    static bool ShowAlert(SyncCloudAlertType alertType, ui::IWindowsManager* windowsManager, Action soundRequest,
                          bool overrideSorting, int sortingIndex);
    // Returns null for an alert without a popup.
    static std::shared_ptr<ui::JexoPopupData> GetJexoPopupData(SyncCloudAlertType alertType,
                                                               ui::IWindowsManager* windowsManager, Action soundRequest,
                                                               bool overrideSorting, int sortingIndex);

    static std::string GetCloudErrorLog(CloudHandlerErrors error, const std::string& message);
};

}  // namespace vellicor::savedata
