/*
 * Keeps the label and look of the button in step with the connection and the lock. A change of
 * connection or visibility also writes the label anew.
 */
#include "liveops/tournaments/widgets/TournamentsWidgetButton.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"

namespace vellicor::tournaments {

void TournamentsWidgetButton::SetConnectedStateText(bool isConnected) {
    _isConnected = isConnected;
    UpdateText();
}

void TournamentsWidgetButton::SetLockedState(bool isLocked) {
    const std::string ending = isLocked ? "_disabled" : "";
    Button->SetInteractable(!isLocked);
    // The suffix selects keys such as tn_widget_button_text_disabled; both must be set before the
    // colours are updated.
    ThemeKeyText = "tn_widget_button_text" + ending;
    ThemeKeyBackground = "tn_widget_button_background" + ending;
    UpdateButtonColors();
}

void TournamentsWidgetButton::SetActive(bool state) {
    GetNode()->SetActive(state);
    UpdateText();
}

void TournamentsWidgetButton::UpdateText() {
    // Without Data there is nothing to write to; _isConnected is kept for a later call.
    if (!Data) return;
    Data->Text = TournamentsController::Instance()->LocalizationController->GetTranslation(
        _isConnected ? "tournaments_widget_see_all" : "tournaments_win_screen_retry_button", true);
    JexoWidgetButton::UpdateText();
}

}  // namespace vellicor::tournaments
