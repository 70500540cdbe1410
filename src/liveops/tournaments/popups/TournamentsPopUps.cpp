/*
 * Finds the handler for a popup type and either opens the popup now or parks the request. Parking
 * stores the type here and tells the host's UI adapter; TryShowPendingPopUp later takes the type
 * out and goes through ShowPopUp_Internal, the same path as a direct showing. The end of a
 * tournament is offered to open leaderboards first, then shown at once if forced, and otherwise
 * parked.
 */
#include "liveops/tournaments/popups/TournamentsPopUps.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/EventFinishedPopUpHandler.h"
#include "liveops/tournaments/popups/PopUpHandlers.h"
#include "liveops/tournaments/popups/TournamentsGradualLaunchLockedPopup.h"
#include "liveops/tournaments/promo/PromoPopUpHandler.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

TournamentsPopUps::TournamentsPopUps(TournamentsController& controller) : TournamentsSubControllerBase(controller) {
    using enum PopUpType;
    // NoEvent and SmthWrong use the same handler class, with an instance for each. A type without
    // an entry here makes ShowPopUp_Internal return false.
    _popUpTypeHandlers = {
        {EventEnded, std::make_shared<EventFinishedPopUpHandler>(controller)},
        {Promo, std::make_shared<PromoPopUpHandler>(controller)},
        {CalibrationPassed, std::make_shared<CalibrationFinishedPopUpHandler>(controller)},
        {Maintenance, std::make_shared<MaintenancePopupHandler>(controller)},
        {NoInternet, std::make_shared<NoInternetPopUpHandler>(controller)},
        {LeaderboardUpdateFail, std::make_shared<LeaderboardUpdateFailPopUpHandler>(controller)},
        {SmthWrong, std::make_shared<SmthWrongPopUpHandler>(controller)},
        {NoEvent, std::make_shared<SmthWrongPopUpHandler>(controller)},
        {GradualLaunchLocked, std::make_shared<GradualLockedPopUpHandler>(controller)},
    };
}

bool TournamentsPopUps::ShowPopUp_Internal(PopUpType popupType, Action onClosed) {
    const auto handler = _popUpTypeHandlers.find(popupType);
    // A tournament is required for every type, even for NoInternet and Maintenance. If one of
    // these checks fails, onClosed is not called, so the caller has to go on by itself.
    if (!Controller.EventController->HasTournament() || handler == _popUpTypeHandlers.end() ||
        !Controller.UiController->WindowsManager()) {
        return false;
    }
    return handler->second->ProceedPopUp(Controller.CurrentTournament(), std::move(onClosed));
}

// ---- The parked popup ----

void TournamentsPopUps::RequestShowPopUp(PopUpType type, TournamentsRequestedPopupType requestedType) {
    // The type is stored before the adapter is told, so that an adapter which answers at once with
    // TryShowPendingPopUp already finds it.
    _requestedPopUpType = type;
    Data.UiAdapter->RequestShowPopUp(requestedType);
}

void TournamentsPopUps::CancelParkedPopUp() {
    _requestedPopUpType.reset();
    Data.UiAdapter->CancelRequestShowPopup();
}

bool TournamentsPopUps::TryShowPendingPopUp(Action onClosed) {
    // A refusal here leaves the request parked, so a later call can try again.
    if (!_requestedPopUpType || !Controller.UiController->CanShowUi() || !Controller.UiController->WindowsManager())
        return false;
    // The type is copied because CancelParkedPopUp empties the optional. Cancelling before the
    // showing also keeps a request that is parked during the showing from being wiped. From here
    // on the request is used up, even if the handler refuses.
    const PopUpType type = *_requestedPopUpType;
    CancelParkedPopUp();
    return ShowPopUp_Internal(type, std::move(onClosed));
}

void TournamentsPopUps::TryRequestPopups(const std::shared_ptr<TournamentEvent>& currentTournament) {
    // Calibration goes first, and the promo is considered only if that popup is not due; with one
    // parking place, requesting both would lose the first.
    if (CalibrationFinishedPopUpShowConditions::CanShowPopup(currentTournament.get())) {
        RequestShowPopUp(PopUpType::CalibrationPassed, TournamentsRequestedPopupType::CalibrationPassed);
    } else {
        TryRequestPromoPopup(currentTournament);
    }
}

void TournamentsPopUps::TryRequestPromoPopup(const std::shared_ptr<TournamentEvent>& currentTournament) {
    if (!PromoPopupShowConditions::CanShowPopup(currentTournament, Controller)) return;
    RequestShowPopUp(PopUpType::Promo, TournamentsRequestedPopupType::Promo);
}

// Parks without checking any condition; the decision is left to the handler when the popup's turn
// comes.
void TournamentsPopUps::TryShowGradualLockedPopup() {
    RequestShowPopUp(PopUpType::GradualLaunchLocked, TournamentsRequestedPopupType::GradualLaunchLocked);
}

// ---- The finish ----

void TournamentsPopUps::ProceedEventFinish(bool isForceShow) {
    ui::IWindowsManager* manager = Controller.UiController->WindowsManager();
    // Open leaderboards take the finish even when isForceShow is set. Without a windows manager
    // the popup is parked, forced or not.
    if (manager && HandFinishToLeaderboards(*manager)) return;
    if (manager && isForceShow) return ShowFinishPopUp();
    RequestShowPopUp(PopUpType::EventEnded, TournamentsRequestedPopupType::EventEnded);
}

// Returns false if no leaderboards are open. If a window of the host covers them, the finish waits for the next answer.
bool TournamentsPopUps::HandFinishToLeaderboards(ui::IWindowsManager& manager) {
    using Screens = Constants::Screens;
    const bool isPlainOpen = manager.IsOpened<TournamentsLeaderboardsScreenController>();
    if (!isPlainOpen && !manager.IsOpened<TournamentsLeaderboardsModalScreenController>()) return false;

    ui::IWindowController* top = manager.GetTop();
    const std::string cover = Controller.UiController->TopScreenId();
    // These four covers are closed to get back to the leaderboards. The result replaces top, which
    // until then pointed to the cover. Any other cover stays, and the cast below then decides
    // whether the top window can take the finish.
    if (cover == Screens::Maintenance || cover == Screens::Tutorial || cover == Screens::ChangeNickname ||
        cover == Screens::AvatarsPromotion) {
        const auto atOnce = std::make_shared<TournamentsEmptyTransition>();
        top = isPlainOpen ? manager.BackToSelectWindow<TournamentsLeaderboardsScreenController>(atOnce)
                          : manager.BackToSelectWindow<TournamentsLeaderboardsModalScreenController>(atOnce);
    }
    if (auto* view = dynamic_cast<ILeaderboardsView*>(top)) {
        // The popup is not opened here; the view receives ShowFinishPopUp as a callback.
        view->ProceedTournamentFinished(WhileAlive(this, &TournamentsPopUps::ShowFinishPopUp));
    }
    // True even if no view took the callback, which keeps ProceedEventFinish from opening or
    // parking a popup as well.
    return true;
}

void TournamentsPopUps::ShowFinishPopUp() {
    // Drops whatever is parked, including an EventEnded request that would otherwise bring up the
    // finish a second time.
    CancelParkedPopUp();
    ShowPopUp_Internal(PopUpType::EventEnded);
}

}  // namespace vellicor::tournaments
