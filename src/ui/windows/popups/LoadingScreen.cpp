/*
 * Sends the button and the escape key through the same way back. Hiding empties the stored action
 * before it is called, so a second hide finds nothing to run.
 */
#include "ui/windows/popups/LoadingScreen.h"

namespace vellicor::ui {

void LoadingScreen::OnSubscribe() {
    _backButton->Clicked.Add(this, &LoadingScreen::OnBackButtonPressed);
    _manager->SetOnEscape(WhileAlive(this, &LoadingScreen::OnBackButtonPressed));
}

void LoadingScreen::OnUnsubscribe() {
    if (_backButton) _backButton->Clicked.RemoveAll(this);
}

void LoadingScreen::HideLogic(Action onComplete) {
    Call(std::exchange(_screenClosed, {}));
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

}  // namespace vellicor::ui
