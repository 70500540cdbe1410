/*
 * Fades and scales the greeting in, starts a countdown when that ends, and closes on the button or
 * the countdown, whichever comes first. Both ways meet in the view's OnClose, which stops the
 * timers and calls the controller; that answers the opener and then closes the window.
 * Subscriptions can be dropped and renewed in between, so the view remembers a close request that
 * found nobody listening.
 */
#include "retention/streak/AffirmationGreetingPopup.h"

#include "presentation/localization/ShowText.h"
#include "ui/windows/core/CloseWindow.h"

namespace vellicor::retention {

namespace {

constexpr float GreetingFadeSeconds = 0.6f, GreetingStaySeconds = 4;

}  // namespace

void AffirmationGreetingPopupView::Initialize(const std::string& text) {
    // A value left from an earlier showing would close the window as soon as it is subscribed.
    _isTimeUp = false;
    presentation::ShowText(*_text, text);
}

void AffirmationGreetingPopupView::OnSubscribe(Action onClose) {
    _onClose = std::move(onClose);
    _closeButton->Subscribe(this, &AffirmationGreetingPopupView::OnClose);
    // Its time may have run out while another window covered it.
    if (_isTimeUp) _autoHide = Tween::Call(0, this, &AffirmationGreetingPopupView::OnClose);
}

void AffirmationGreetingPopupView::OnUnsubscribe() {
    // A countdown that ends from now on finds no callback. It only sets _isTimeUp, and the next
    // OnSubscribe closes the window.
    _onClose = nullptr;
    _closeButton->UnsubscribeAll();
}

void AffirmationGreetingPopupView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    _canvasGroup->SetAlpha(0);
    _container->SetScale(0.6f);
    auto sequence = Sequence::Make()->SetLink(this);
    sequence->Append(Tween::FadeTo(_canvasGroup, 1, GreetingFadeSeconds));
    sequence->Join(Tween::ScaleTo(_container, 1, GreetingFadeSeconds)->SetEase(Ease::OutBack, 2));
    // The particles start at 0.4 seconds, while the window is still growing.
    sequence->InsertCallback(0.4f, this, [this] {
        for (const Ref<Particles>& system : _particles) system->Play();
    });
    sequence->OnComplete(this, [this, onComplete = std::move(onComplete)] {
        _autoHide = Tween::Call(GreetingStaySeconds, this, &AffirmationGreetingPopupView::OnClose);
        Call(onComplete);
    });
    _showing = sequence;
}

void AffirmationGreetingPopupView::PlayHide(Action hideLogic, Action onComplete) {
    for (const Ref<Particles>& system : _particles) system->StopAndClear();
    Tween::FadeTo(_canvasGroup, 0, GreetingFadeSeconds)
        ->SetEase(Ease::OutBack)
        ->SetLink(this)
        ->OnComplete([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
            // The window is hidden only after the fade, or the fade wouldn't be seen.
            Call(hideLogic);
            Call(onComplete);
        });
}

void AffirmationGreetingPopupView::OnClose() {
    _isTimeUp = true;
    SafeKill(std::exchange(_showing, nullptr));
    SafeKill(std::exchange(_autoHide, nullptr));
    // The callback is emptied before it runs, so a second tap can't close the window twice.
    Call(std::exchange(_onClose, {}));
}

void AffirmationGreetingPopupController::Open(AffirmationGreetingPopupSettings settings) {
    _settings = std::move(settings);
    _view->Initialize(_settings.GreetingText);
}

void AffirmationGreetingPopupController::OnSubscribe() {
    _manager->SetOnEscape([] {});
    _view->OnSubscribe(WhileAlive(this, &AffirmationGreetingPopupController::OnClose));
}

void AffirmationGreetingPopupController::OnClose() {
    Call(std::exchange(_settings.OnClose, {}));
    // The opener gets its answer above even when there is no manager left to close the window.
    if (_manager) ui::CloseWindow(*_manager, this);
}

}  // namespace vellicor::retention
