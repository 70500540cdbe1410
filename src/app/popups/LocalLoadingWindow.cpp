/*
 * Shows a spinner as a window that can be closed even while it is fading in. The view holds the
 * show's completion in _onShown until the fade ends or CancelShow cuts it short, and empties it
 * before the call so that it runs once. The controller's _isClosing keeps a close request alive
 * until the window can act on it.
 */
#include "app/popups/LocalLoadingWindow.h"

#include "ui/windows/core/CloseWindow.h"

namespace vellicor::app {

void LocalLoadingWindowView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    _onShown = std::move(onComplete);
    _loader->ShowLoading(WhileAlive(this, [this] { Call(std::exchange(_onShown, {})); }));
}

void LocalLoadingWindowView::CancelShow() {
    if (!_onShown) return;
    _loader->CancelShow();
    Call(std::exchange(_onShown, {}));
}

void LocalLoadingWindowView::PlayHide(Action hideLogic, Action onComplete) {
    _loader->HideLoading([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
}

void LocalLoadingWindowController::OnShow(bool playAnimation, Action onComplete) {
    _isClosing = false;
    _view->Initialize();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void LocalLoadingWindowController::AfterShow() {
    if (_isClosing) return;
    if (_settings.CloseAfterTime && !_closeTimer) {
        _closeTimer = Tween::Call(*_settings.CloseAfterTime, this, &LocalLoadingWindowController::Close)->SetUnscaled();
    }
    Call(std::exchange(_settings.OnShown, {}));
}

void LocalLoadingWindowController::OnSubscribe() {
    // Repeats a close that was asked for while the window was appearing.
    if (_isClosing) Close();
}

void LocalLoadingWindowController::Close() {
    // Set first, because CancelShow runs the show's completion at once, and AfterShow and
    // OnSubscribe read the flag.
    _isClosing = true;
    _view->CancelShow();
    ui::CloseWindow(*_manager, this);
}

void LocalLoadingWindowController::OnHide(bool playAnimation, Action onComplete) {
    SafeKill(std::exchange(_closeTimer, nullptr));
    _isClosing = true;
    _view->CancelShow();
    // The callback takes its own copy of OnComplete, so it needs nothing from the controller when
    // the hide ends.
    AbstractWindowController::OnHide(playAnimation,
                                     [onComplete = std::move(onComplete), closed = _settings.OnComplete] {
                                         Call(onComplete);
                                         Call(closed);
                                     });
}

}  // namespace vellicor::app
