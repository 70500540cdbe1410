/*
 * Runs one loading screen from opening to departure. When the window subscribes, the object takes
 * over the backend's answers and asks the server a frame later. An answer is handed on to the
 * event controller and then leads to the tournament's screen or back, while a failure leads to a
 * popup and then back. Closing the window gives the answers back to the event controller.
 */
#include "liveops/tournaments/ui/TournamentLoading.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/threading/RoutineManager.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/popups/TournamentsPopUps.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/ScreenReport.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/windows/popups/JexoLoadingScreen.h"

namespace vellicor::tournaments {

void TournamentLoading::Open(TournamentsController& controller, ui::IWindowsManager& manager, std::string from,
                             bool returnToWinScreen) {
    // The window's callbacks share ownership of this object, so it lives at least as long as one
    // of them is kept.
    const auto stay = std::make_shared<TournamentLoading>(controller, std::move(from), returnToWinScreen);
    manager.Open<ui::JexoLoadingScreenController>(
        ui::JexoLoadingScreenData{.OnBackButtonClick = [stay] { stay->Leave(); },
                                  .OnClose = [stay] { stay->OnClosed(); },
                                  .OnSubscribe = [stay] { stay->StartListening(); },
                                  .ScreenId = Constants::Screens::Loading,
                                  .NeedBackInvokeOnBackButtonClick = false},
        false);
}

TournamentLoading::TournamentLoading(TournamentsController& controller, std::string from, bool returnToWinScreen)
    : _controller(&controller), _from(std::move(from)), _returnToWinScreen(returnToWinScreen) {}

TournamentLoading::~TournamentLoading() {
    // The controller may have gone first, and then there is nothing to unsubscribe from.
    if (_controller) StopListening();
}

void TournamentLoading::StartListening() {
    // A repeated call must not add the handlers twice.
    if (std::exchange(_isListening, true)) return;
    _controller->BackendController->OnTournamentSingleUpdatedFailed.Add(this, &TournamentLoading::OnFailed);
    _controller->BackendController->OnResponseUpdated.Add(this, &TournamentLoading::OnResponse);
    _controller->EventController->SubscribeBackend(false);
    const auto ask = [this] { _controller->BackendController->TrySendRequestToServer(RequestReason::click); };
    // The request is tied to this object's life, and its handle lets StopListening cancel it if
    // the screen closes within that frame.
    _request = DelayFrames(RoutineManager::Instance(), WhileAlive(this, ask), 1);
}

void TournamentLoading::StopListening() {
    // Both an answer and the closing of the window can lead here, so only the first call after
    // StartListening does the work.
    if (!std::exchange(_isListening, false)) return;
    _request.Stop();
    _controller->BackendController->OnTournamentSingleUpdatedFailed.RemoveAll(this);
    _controller->BackendController->OnResponseUpdated.RemoveAll(this);
    _controller->EventController->SubscribeBackend(true);
}

void TournamentLoading::OnFailed() {
    _needsClickSound = false;
    const auto current = _controller->CurrentTournament();
    const bool isMaintenance = current && _controller->MaintenanceController->ShouldShowPopupFromMainScreen(*current);
    const PopUpType popup = isMaintenance ? PopUpType::Maintenance : PopUpType::SmthWrong;
    // The popup's callback holds this object, so Leave can still run after the window has dropped
    // its callbacks. If the popup cannot be shown, the screen is left at once.
    if (!_controller->PopUps->ShowPopUp_Internal(popup, [self = Shared(this)] { self->Leave(); })) Leave();
}

void TournamentLoading::OnResponse(const TournamentsResponseData& response) {
    _needsClickSound = false;
    if (response.IsFinished()) {
        StopListening();  // the finish announces answers of its own, which are for the event controller
        Leave();
        return _controller->EventController->OnResponseUpdated(response);
    }
    // The event controller takes in the answer first, because the next screen is chosen from the
    // tournament's state. That screen is told not to send a request, as the answer has just come.
    _controller->EventController->OnResponseUpdated(response);
    if (!_controller->UiController->OpenCurrentTournamentInfoScreen({}, _from, false, _returnToWinScreen)) Leave();
}

void TournamentLoading::Leave() {
    _controller->UiController->ReturnToPreviousScreen(_returnToWinScreen);
}

void TournamentLoading::OnClosed() {
    if (!_controller) return;
    if (std::exchange(_needsClickSound, false)) RequestClickSound();
    StopListening();
}

}  // namespace vellicor::tournaments
