/*
 * Shows and hides the window with its pictures and particles, and passes presses on to the
 * callbacks given to Subscribe. ShowLogic marks the window as on screen, and ReportClosed turns
 * that mark into at most one CloseTournamentsScreen call per show, whether the window hides or is
 * destroyed. Init has to run before the first show, because it sets the Controller.
 */
#include "liveops/tournaments/calibration/TournamentsCalibrationScreenView.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/calibration/TournamentsParticles.h"
#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/controls/TextPill.h"

namespace vellicor::tournaments {

void TournamentsCalibrationScreenView::Init() {
    AbstractWindowView::Init();
    Controller = TournamentsController::Instance();
    if (_particleStateSetter) _particleStateSetter->Apply();
}

void TournamentsCalibrationScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    if (_particleStateSetter) _particleStateSetter->Apply();
}

void TournamentsCalibrationScreenView::SetDescriptionText(std::string text) {
    if (!_description) return;
    ui::PrepareFont(*_description);
    _description->SetText(std::move(text));
}

void TournamentsCalibrationScreenView::ConfigureCanvasSorting() {
    WindowSorting{Controller->Settings().ScreenSortingOrder}.ApplyTo(*Ref(Get<Canvas>()));
}

// ---- Showing ----

void TournamentsCalibrationScreenView::ShowLogic(Action onComplete) {
    _isOnScreen = true;
    ConfigureCanvasSorting();
    for (const auto& picture : _lazySetters) picture->Show();
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

// The completion may open a screen of the tournament again, so it comes last.
void TournamentsCalibrationScreenView::HideLogic(Action onComplete) {
    // The base class gets an empty action, so that it can't run the completion before the pictures
    // are let go and the closing is reported.
    AbstractWindowView::HideLogic({});
    for (const auto& picture : _lazySetters) picture->Hide();
    ReportClosed();
    Call(onComplete);
}

// A scene may go without hiding its windows.
void TournamentsCalibrationScreenView::OnDestroyed() {
    ReportClosed();
    AbstractWindowView::OnDestroyed();
}

void TournamentsCalibrationScreenView::ReportClosed() {
    // The mark is cleared before the call, so a second report, such as OnDestroyed after
    // HideLogic, does nothing.
    if (std::exchange(_isOnScreen, false) && Controller) Controller->UiController->CloseTournamentsScreen();
}

// ---- Input ----

void TournamentsCalibrationScreenView::Subscribe(Action onBack, Action onInfo, PlayCallback onPlay) {
    _backBtn->Clicked.AddCall(this, std::move(onBack));
    _helpBtn->Clicked.AddCall(this, std::move(onInfo));
    // Only this button may be missing; the two above must be in the template. Its rectangle is
    // read at the press, not now.
    if (_actionBtn) _actionBtn->Clicked.AddCall(this, [this, onPlay] { onPlay(_actionBtn->GetRectangle()); });
}

void TournamentsCalibrationScreenView::OnUnsubscribe() {
    for (const Ref<Button>& button : {_backBtn, _helpBtn, _actionBtn}) {
        if (button) button->Clicked.RemoveAll(this);
    }
}

}  // namespace vellicor::tournaments
