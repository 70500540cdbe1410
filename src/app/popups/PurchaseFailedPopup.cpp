/*
 * Chooses one of three messages for a failed purchase and opens it as a common popup at the given
 * sorting order. PurchaseFailedPopupData picks the texts, and OpenPurchaseFailedPopup supplies the
 * OK button's action and the sorting. The last message alone also has a help button, which opens
 * the help centre.
 */
#include "app/popups/PurchaseFailedPopup.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "core/utils/ApplicationUtils.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/store/JexoStoreErrorMessage.h"
#include "ui/windows/core/IWindowsManager.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::app {

namespace {

void OpenHelpForPurchase() {
    OptionalService<ISoundManager>().PlayButtonClick();
    ProjectContext::GetInstance<platform::IJexoZendesk>()->ShowHelpCenter(0);
}

// The order of the tests matters: a cancellation is reported as such even when the device is
// offline, and the general message is left for failures with a connection.
std::shared_ptr<ui::JexoPopupData> PurchaseFailedPopupData(std::optional<int> storeErrorCode,
                                                           const ui::JexoPopupButtonData& ok) {
    // An empty optional equals no int, so a missing code goes on to the network test.
    if (storeErrorCode == platform::JexoStoreErrorMessage::CancelledByPlayerCode) {
        return std::make_shared<ui::JexoPopupData>("purchase_cancel_title", "purchase_cancel_description",
                                                   "purchase_cancel", ok);
    }
    if (!ApplicationUtils::IsInternetConnection()) {
        return std::make_shared<ui::JexoPopupData>("um_no_internet_popup_title", "um_no_internet_popup_text",
                                                   "no_internet", ok);
    }
    const ui::JexoPopupButtonData help{"um_smth_wrong_popup_button", &OpenHelpForPurchase};
    return std::make_shared<ui::JexoPopupData>("um_smth_wrong_popup_title", "um_smth_wrong_popup_text",
                                               "smth_went_wrong", ok, help);
}

}  // namespace

void OpenPurchaseFailedPopup(ui::IWindowsManager& windowsManager, std::optional<int> storeErrorCode, int sortingOrder) {
    // The button keeps a Ref to the windows manager, since it is pressed after this function has
    // returned.
    auto close = [windows = Ref(&windowsManager)] {
        OptionalService<ISoundManager>().PlayButtonClick();
        windows->Back();
    };
    const auto data = PurchaseFailedPopupData(storeErrorCode, {"common_ok", close});
    data->OverrideSorting = true;
    data->SortingOrder = sortingOrder;
    windowsManager.Open<ui::JexoPopupController>(data, true);
}

}  // namespace vellicor::app
