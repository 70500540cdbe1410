/*
 * Turns calls on the loading window into calls on the windows manager and, while the window is
 * open, on its view controller. Controller() is null while it is closed, so Back() and Fade() then
 * do nothing. Show() and Hide() use the manager directly and need Init() first.
 */
#include "app/loading/LoadingWindow.h"

#include "app/loading/LoadingWindowViewController.h"
#include "app/loading/ScreenDissolve.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

void LoadingWindow::Init(ui::WindowsManager* windowsManager, ScreenDissolve* dissolve) {
    _windowsManager = windowsManager;
    _dissolve = dissolve;
}

void LoadingWindow::Dissolve() {
    if (_dissolve) _dissolve->Play();
}

bool LoadingWindow::IsShow() const {
    return _windowsManager && _windowsManager->IsOpened<LoadingWindowViewController>();
}

LoadingWindowViewController* LoadingWindow::Controller() const {
    return IsShow() ? _windowsManager->GetController<LoadingWindowViewController>() : nullptr;
}

void LoadingWindow::Show(bool showBackButton, Action onReady, std::optional<LoadingTextData> textData) {
    auto hide = WhileAlive(this, &LoadingWindow::Hide);
    // onReady is copied, not moved, because it is needed again below if the window doesn't open.
    LoadingWindowSettings settings{showBackButton, hide, onReady, std::move(textData)};
    if (LoadingWindowViewController* controller = Controller()) {
        controller->ApplySettings(std::move(settings));
    } else {
        // The dissolve takes a picture of the screen as it is now, so it must come before the
        // window covers it.
        Dissolve();
        const bool isOpened = _windowsManager->Open<LoadingWindowViewController>(std::move(settings), false);
        if (!isOpened) Call(onReady);  // what waits for the window goes on without it
    }
    // Raised also when the window was already open, so listeners can't count openings by it.
    OnShow();
}

void LoadingWindow::Hide() {
    if (IsShow()) Dissolve();
    _windowsManager->Close<LoadingWindowViewController>(true);
    OnHide();
}

void LoadingWindow::Back() {
    if (LoadingWindowViewController* controller = Controller()) controller->Back();
}

void LoadingWindow::Fade(float fromAlpha, float toAlpha, float duration, Action endCallback) {
    // If the window is closed, endCallback isn't called.
    if (LoadingWindowViewController* controller = Controller()) {
        controller->Fade(fromAlpha, toAlpha, duration, std::move(endCallback));
    }
}

}  // namespace vellicor::app
