/*
 * Runs the loading window from its opening to the moment when loading may begin. Open() stores the
 * settings; ShowLogic() applies them and calls GetReady(), which plays the texts first if there
 * are some and then reaches TellReady(). ApplySettings() takes the same way for a window that is
 * already open. OnReady waits in _settings and is taken out when it is called, so it runs once at
 * most.
 */
#include "app/loading/LoadingWindowViewController.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "engine/tween/Tween.h"

namespace vellicor::app {

namespace {

// Where the wait is short, the signs would only flash.
void ShowLater(const Ref<CanvasGroup>& group) {
    constexpr float Delay = 0.3f, FadeSeconds = 0.2f;
    // Ends a fade left from an earlier opening, found by the id set below, so that two don't work
    // on the same alpha.
    Tween::KillAll(group.Get());
    group->SetAlpha(0);
    Tween::FadeTo(group, 1, FadeSeconds)->SetDelay(Delay)->SetUnscaled()->SetId(group.Get())->SetLink(group);
}

}  // namespace

void LoadingWindowViewController::Take(LoadingWindowSettings settings) {
    _settings = std::move(settings);
    // Stops a run that was started for the earlier settings. Its end would otherwise call the new
    // OnReady too soon.
    if (_loadingTextView) _loadingTextView->Reset();
}

void LoadingWindowViewController::Open(LoadingWindowSettings settings) {
    Take(std::move(settings));
}

void LoadingWindowViewController::ApplySettings(LoadingWindowSettings settings) {
    // Whoever only wants the window to be there, such as a turn of the screen, keeps nobody from loading.
    if (!settings.OnReady) settings.OnReady = std::move(_settings.OnReady);
    Take(std::move(settings));
    // ShowLogic() does this when the window opens; for an open one it has to be started here.
    GetReady();
}

void LoadingWindowViewController::GetReady() {
    if (_settings.TextData) {
        PlayTextAnimation(_settings.TextData->Title, _settings.TextData->Description,
                          WhileAlive(this, &LoadingWindowViewController::TellReady));
    } else {
        TellReady();
    }
}

void LoadingWindowViewController::TellReady() {
    // OnReady is emptied before the call, so that settings stored during the call aren't
    // overwritten and a later AnswerAsClosed() finds nothing left to call.
    Call(std::exchange(_settings.OnReady, {}));  // it may open the window anew
}

void LoadingWindowViewController::PlayTextAnimation(const std::string& title, const std::string& description,
                                                    Action onComplete) {
    if (_loadingTextView) {
        _loadingTextView->Play(title, description, std::move(onComplete));
    } else {
        // Without a text view there is nothing to wait for, and the loading must still go on.
        Call(onComplete);
    }
}

void LoadingWindowViewController::ShowLogic(Action onComplete) {
    _buttonBack->GetNode()->SetActive(_settings.IsNeedBackButton);
    _loadingText->SetActive(!_settings.TextData);
    ShowSigns();
    AbstractWindowViewController::ShowLogic(std::move(onComplete));
    // Comes last because without texts OnReady runs inside this call and may already change the
    // window.
    GetReady();
}

// At the start they take over from the splash.
void LoadingWindowViewController::ShowSigns() {
    ShowLater(_scene);
    // The first time exchange() returns false and the signs are left as they are; from the second
    // opening on they fade in late.
    if (std::exchange(_wasShown, true)) ShowLater(_signs);
}

void LoadingWindowViewController::OnSubscribe() {
    _buttonBack->Clicked.Add(this, &LoadingWindowViewController::Back);
    _manager->SetOnEscape(WhileAlive(this, &LoadingWindowViewController::Back));
}

void LoadingWindowViewController::OnUnsubscribe() {
    // Removes every handler of the button, not just the one added in OnSubscribe().
    _buttonBack->Clicked.Clear();
    _manager->SetOnEscape(nullptr);
}

void LoadingWindowViewController::Back() {
    // The escape key and LoadingWindow::Back() arrive here too, so a hidden button has to block
    // them as well.
    if (!_buttonBack->GetNode()->Active()) return;
    OptionalService<ISoundManager>().PlayButtonClick();
    // The copy keeps the action alive if it replaces _settings while it runs.
    Action onBack = _settings.OnBack;
    Call(onBack);
}

void LoadingWindowViewController::Fade(float fromAlpha, float toAlpha, float duration, Action endCallback) {
    _canvasGroup->SetAlpha(fromAlpha);
    SafeKill(_fadeSequence);
    _fadeSequence =
        Sequence::Make()
            ->Append(Tween::FadeTo(_canvasGroup, toAlpha, duration)->From(fromAlpha)->SetEase(Ease::InOutSine))
            ->AppendCallback([endCallback = std::move(endCallback)] { Call(endCallback); })
            ->SetLink(_canvasGroup);
    // endCallback runs before this and may have started another fade, which must not be cleared,
    // hence the comparison. The pointer is weak so that the sequence doesn't own itself through
    // its own callback.
    _fadeSequence->OnComplete(this, [this, own = std::weak_ptr(_fadeSequence)] {
        if (_fadeSequence == own.lock()) _fadeSequence = nullptr;
    });
}

void LoadingWindowViewController::AfterHide() {
    AbstractWindowViewController::AfterHide();
    SafeKill(std::exchange(_fadeSequence, nullptr));
    // A window that was faded to 0 would otherwise be invisible at its next opening.
    _canvasGroup->SetAlpha(1);
}

void LoadingWindowViewController::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    if (_loadingTextView) _loadingTextView->OnOrientationChanged();
}

}  // namespace vellicor::app
