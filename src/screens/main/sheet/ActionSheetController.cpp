/*
 * Runs the life of the sheet: Open stores the cancel action and the scroll and gives the buttons
 * to the view, OnShow starts to listen to the scroll and OnHide stops.
 */
#include "screens/main/sheet/ActionSheetController.h"

namespace vellicor::screens {

void ActionSheetController::Open(ActionSheetSettings settings) {
    _onCancel = std::move(settings.OnCancel);
    _libraryScrollController = settings.Scroll;
    _view->Init(std::move(settings.ButtonsModels));
}

void ActionSheetController::Cancel() {
    // Runs a copy, because the action may open the sheet anew and so replace the stored one while
    // it is still running.
    if (_onCancel) return Call(Action(_onCancel));
    _manager->Back();
}

void ActionSheetController::OnShow(bool playAnimation, Action onComplete) {
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
    if (_libraryScrollController) _libraryScrollController->Scrolled.Add(this, &ActionSheetController::OnScrolled);
}

void ActionSheetController::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, [this, previous = _manager->OnEscape()] {
        Call(previous);
        if (IsSubscribed()) Cancel();  // unless that has closed the sheet
    }));
    _view->Subscribe(WhileAlive(this, &ActionSheetController::Cancel));
}

void ActionSheetController::OnHide(bool playAnimation, Action onComplete) {
    // Stops listening before the hide begins, so that scrolling during its animation can't cancel
    // a second time.
    if (_libraryScrollController) _libraryScrollController->Scrolled.RemoveAll(this);
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void ActionSheetController::OnScrolled(Vec2 velocity, float) {
    if (velocity != Vec2{}) Call(Action(_onCancel));
}

}  // namespace vellicor::screens
