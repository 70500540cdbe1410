/*
 * Decides whether a popup may be shown, puts together its texts, buttons and callbacks, and opens
 * it through the windows manager. Calibration goes to a slider wrapper, while the other handlers
 * fill a JexoPopupData and pass it to StandardPopUpHandler::Open, which adds the draw order. What
 * a button does is composed beforehand from the caller's `onClosed` or a step back, so the
 * callbacks carry what they need and the handlers keep no state.
 */
#include "liveops/tournaments/popups/PopUpHandlers.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsBundleData.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/popups/SliderPopupWrappers.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "ui/windows/popups/JexoPopupController.h"

namespace vellicor::tournaments {

namespace {

// `then` may be left out, so Call has to accept an empty action. The sound is requested first,
// before either step can close the popup.
ui::JexoPopupButtonData ClickingButton(std::string key, Action first, Action then = {}) {
    return {std::move(key), [first = std::move(first), then = std::move(then)] {
                RequestClickSound();
                Call(first);
                Call(then);
            }};
}

}  // namespace

// The null check has to stay first, as the later tests dereference the event. ProceedPopUp changes
// both calibration flags, and either change alone makes the next call return false.
bool CalibrationFinishedPopUpShowConditions::CanShowPopup(const TournamentEvent* currentEvent) {
    return currentEvent && currentEvent->State == TournamentState::Active && currentEvent->IsCalibrated() &&
           currentEvent->Data.NeedShowCalibration() && !currentEvent->Data.WasCalibrationShown();
}

bool CalibrationFinishedPopUpHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent,
                                                   Action onClosed) {
    if (!CalibrationFinishedPopUpShowConditions::CanShowPopup(currentEvent.get())) return false;
    // A popup that fails to open is lost rather than tried for ever.
    currentEvent->Data.SetNeedShowCalibration(false);
    currentEvent->Data.SetWasCalibrationShown(true);
    return TournamentsUiPopupWrapperCalibrationFinished(Controller).Show(Windows(), std::move(onClosed));
}

// ---- Standard popups ----

bool StandardPopUpHandler::Open(const std::shared_ptr<ui::JexoPopupData>& data) const {
    data->OverrideSorting = Sorting().OverrideSorting();
    data->SortingOrder = Sorting().SortingOrder;
    return Windows().Open<ui::JexoPopupController>(data, true) != nullptr;
}

Action StandardPopUpHandler::LeaveBy(Action onClosed) const {
    if (onClosed) return onClosed;
    return [manager = Ref(&Windows())] { manager->Back(); };
}

bool NoInternetPopUpHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>&, Action onClosed) {
    // LeaveBy gets an empty action here, so the first step goes back and `onClosed` follows as a
    // separate second step.
    return Open(
        std::make_shared<ui::JexoPopupData>("tournaments_no_internet_title", TextKey(), Constants::Screens::NoInternet,
                                            ClickingButton("tournaments_ok", LeaveBy({}), std::move(onClosed))));
}

bool SmthWrongPopUpHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>&, Action onClosed) {
    // Both buttons share this action. The help button runs it after opening the help center, so
    // that press leaves the popup too.
    const Action leave = LeaveBy(std::move(onClosed));
    const auto contact = [helpDesk = Data.Zendesk] { helpDesk->ShowHelpCenter(0); };
    return Open(
        std::make_shared<ui::JexoPopupData>("tournaments_smth_wrong_popup_title", "tournaments_smth_wrong_popup_text",
                                            Constants::Screens::WaitingResults, ClickingButton("tournaments_ok", leave),
                                            ClickingButton("tournaments_smth_wrong_popup_button", contact, leave)));
}

// All reports of this popup carry the maintenance state in which it was opened.
bool MaintenancePopupHandler::ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) {
    using CloseAction = TournamentsAnalytics::CloseAction;
    static constexpr auto Screen = TournamentsAnalytics::PopupType::tr_maintenance_popup;
    Controller.MaintenanceController->SetPopupShown();
    const bool isOnMaintenance = Controller.MaintenanceController->IsOnMaintenance();
    // This is called twice, so `onClosed` is copied rather than moved. The returned lambda holds
    // its own copies because it runs after this function has returned and its locals are gone.
    const auto leaveAs = [&](CloseAction action) {
        return [leave = LeaveBy(onClosed), name = currentEvent->Name, action, isOnMaintenance] {
            leave();
            TournamentsAnalytics::TournamentScreenAction(name, Screen, action, isOnMaintenance);
        };
    };

    const auto data = std::make_shared<ui::JexoPopupData>(
        "tournaments_maintenance_popup_title", "tournaments_maintenance_popup_description",
        Constants::Screens::Maintenance, ui::JexoPopupButtonData{"tournaments_ok", leaveAs(CloseAction::ok)});
    data->BackButtonClick = leaveAs(CloseAction::back);
    // The bundle is optional: without it the popup still opens, just without the custom content.
    if (const auto bundle = Controller.UiController->Bundle()) {
        data->CustomContentTemplate = bundle->MaintenancePopupContent;
    }
    // Sent before Open, so the top screen id is read while this popup is not yet up.
    TournamentsAnalytics::TournamentScreen(currentEvent->Name, Screen, Controller.UiController->TopScreenId(),
                                           isOnMaintenance, -1);
    return Open(data);
}

}  // namespace vellicor::tournaments
