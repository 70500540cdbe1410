/*
 * Turns cloud alerts into popups and cloud errors into log text. A constant table ties an alert
 * type to its texts, screen and analytics message, and both ShowAlert and GetJexoPopupData look it
 * up through PopupOf. The popup data is built first, then the window is opened, and the analytics
 * event goes out last.
 */
#include "savedata/sync/cloud/CloudUtils.h"

#include <algorithm>

#include "savedata/sync/SyncAnalytics.h"
#include "savedata/sync/cloud/CloudHandler.h"
#include "ui/windows/core/IWindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::savedata {

namespace {

struct AlertPopup {
    SyncCloudAlertType Type;
    const char *ScreenId, *TitleKey, *TextKey, *ButtonKey;
    SyncAnalytics::PopupMessage Message;
};

// An alert type without a row here shows no popup and logs no event.
constexpr AlertPopup AlertPopups[] = {
    {SyncCloudAlertType::PermissionGranted, "sync_activated_popup", "um_sync_activated_title", "um_sync_activated_text",
     "um_sync_activated_ok", SyncAnalytics::PopupMessage::backup_enabled},
    {SyncCloudAlertType::IosUnauthorized, "sync_ios_unauth_popup", "um_sync_ios_unauth_title",
     "um_sync_ios_unauth_text", "um_sync_ios_unauth_ok", SyncAnalytics::PopupMessage::error_occured},
};

// Searching a plain array yields a pointer, and the end of the array stands for not found. That is
// turned into null, so callers never read past the table.
const AlertPopup* PopupOf(SyncCloudAlertType type) {
    const AlertPopup* found = std::ranges::find(AlertPopups, type, &AlertPopup::Type);
    return found == std::end(AlertPopups) ? nullptr : found;
}

}  // namespace

bool CloudUtils::ShowAlert(SyncCloudAlertType alertType, ui::IWindowsManager* windowsManager, Action soundRequest,
                           bool overrideSorting, int sortingIndex) {
    if (!windowsManager) return false;
    auto data = GetJexoPopupData(alertType, windowsManager, std::move(soundRequest), overrideSorting, sortingIndex);
    if (!data) return false;
    windowsManager->Open<ui::JexoPopupController>(data, true);
    // PopupOf cannot return null here, because the popup data exists only if the same lookup has
    // succeeded.
    SyncAnalytics::LogSyncPopupShow(PopupOf(alertType)->Message);
    return true;
}

std::shared_ptr<ui::JexoPopupData> CloudUtils::GetJexoPopupData(SyncCloudAlertType alertType,
                                                                ui::IWindowsManager* windowsManager,
                                                                Action soundRequest, bool overrideSorting,
                                                                int sortingIndex) {
    const AlertPopup* popup = PopupOf(alertType);
    if (!popup) return nullptr;
    // The button plays its sound request before going back. The action is bound to the life of the
    // windows manager, whose raw pointer it captures.
    Action close = WhileAlive(windowsManager, [windowsManager, soundRequest] {
        Call(soundRequest);
        windowsManager->Back();
    });
    auto data = std::make_shared<ui::JexoPopupData>(popup->TitleKey, popup->TextKey, popup->ScreenId,
                                                    ui::JexoPopupButtonData{popup->ButtonKey, close});
    data->OverrideSorting = overrideSorting;
    data->SortingOrder = sortingIndex;
    return data;
}

// What the message holds depends on the error: the name of a process, a path or free text. A
// failed read after a download carries the path, so "a.1" is logged as "File 'a.1' after download
// doesn't exists". None and NotInitialized ignore the message.
std::string CloudUtils::GetCloudErrorLog(CloudHandlerErrors error, const std::string& message) {
    switch (error) {
        case CloudHandlerErrors::None:
            return "None";
        case CloudHandlerErrors::NotInitialized:
            return "Cloud not initialized";
        case CloudHandlerErrors::OnProcessing:
            return "Process '" + message + "' now";
        case CloudHandlerErrors::IncorrectPath:
            return "Incorrect path " + message;
        case CloudHandlerErrors::FileDoesntExist:
            return "File '" + message + "' after download doesn't exists";
        case CloudHandlerErrors::FileNotFound:
            return "File doesn't exists on cloud. message: " + message;
        case CloudHandlerErrors::DisabledByUser:
            return "Disabled by user. message: " + message;
        default:
            return "Error message: " + message;
    }
}

}  // namespace vellicor::savedata
