/*
 * Turns pointer events into fades and clicks, as long as the button is interactive. Press and
 * release animate the alpha through Fade; losing the focus or being disabled resets it through
 * LetGo. SetIsInteractive animates colours in a sequence of its own.
 */
#include "ui/controls/FadingButton.h"

#include "engine/Application.h"
#include "engine/tween/Tween.h"

namespace vellicor::ui {

void FadingButton::OnEnabled() {
    App().FocusChanged.Add(this, &FadingButton::OnFocusChanged);
}

void FadingButton::OnDisabled() {
    App().FocusChanged.Remove(this, &FadingButton::OnFocusChanged);
    // A disabled button may get no release, so the pressed look is taken back here.
    LetGo();
}

void FadingButton::OnPointerDown(PointerEvent&) {
    if (_isInteractive) Fade(FadeDirection::ToPressed);
}

void FadingButton::OnPointerUp(PointerEvent&) {
    if (_isInteractive) Fade(FadeDirection::ToNormal);
}

void FadingButton::OnPointerClick(PointerEvent&) {
    if (_isInteractive) OnClick();
}

void FadingButton::Fade(FadeDirection direction) {
    // A quick release ends the fade to pressed, so two sequences don't pull at the same alpha.
    SafeKill(_fade);
    _fade = Sequence::Make()->SetLink(this);
    for (const FadeSetting& setting : _fadeSettings) {
        if (!setting.Target) continue;
        float alpha = direction == FadeDirection::ToPressed ? setting.PressedAlpha : setting.NormalAlpha;
        _fade->Join(Tween::FadeTo(setting.Target, alpha, _fadeDuration)->SetEase(_fadeEase));
    }
    _fade->OnComplete(this, [this] { _fade = nullptr; });
}

void FadingButton::OnFocusChanged(bool focused) {
    if (!focused) LetGo();
}

// The finger is taken away without a release, by the system or with the button itself.
void FadingButton::LetGo() {
    if (!_isInteractive) return;
    // The running fade has to end first, or it would overwrite the alpha set below.
    SafeKill(std::exchange(_fade, nullptr));
    for (const FadeSetting& setting : _fadeSettings) {
        if (setting.Target) setting.Target->SetAlpha(setting.NormalAlpha);
    }
}

void FadingButton::SetIsInteractive(bool interactive) {
    if (interactive == _isInteractive) return;
    // The state changes before the colours do, so clicks are refused or accepted at once, while
    // the tween still runs.
    _isInteractive = interactive;
    SafeKill(_interactivity);
    _interactivity = Sequence::Make()->SetLink(this);
    for (const InteractivitySetting& setting : _interactivitySettings) {
        if (!setting.Target) continue;
        const Color& color = interactive ? setting.EnabledColor : setting.DisabledColor;
        // The colours share the duration and ease of the press fade.
        _interactivity->Join(Tween::ColorTo(setting.Target, color, _fadeDuration)->SetEase(_fadeEase));
    }
    _interactivity->OnComplete(this, [this] { _interactivity = nullptr; });
}

}  // namespace vellicor::ui
