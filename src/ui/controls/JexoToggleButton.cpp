/*
 * Shows an on/off state by two words that slide through a badge and an outline that fades in.
 * _isOn decides the colours, the places of the words and the outline. Initialize and UpdateLayout
 * set the picture at once, while UpdateState can also animate it; either way UpdateStateInstant
 * gives the final picture.
 */
#include "ui/controls/JexoToggleButton.h"

#include "ui/controls/Curves.h"

namespace vellicor::ui {

void JexoToggleButton::Initialize(bool isOn) {
    // Set first, as both calls below read it.
    _isOn = isOn;
    UpdateLayout();
    UpdateStyle();
}

void JexoToggleButton::UpdateLayout() {
    JexoIconButton::UpdateLayout();
    // Sets the badge at once, which also ends a slide that is running.
    UpdateState(_isOn, true);
}

void JexoToggleButton::ApplyColors(const ButtonColors& colors) {
    Background->SetColor(colors.BackgroundColor);
    Icon->SetColor(colors.AccentColor);
    Text->SetColor(_isOn ? colors.AccentColor : colors.Text);
    BadgeBackground->SetColor(_isOn ? colors.AccentColor : colors.DisableColor);
    // Tint keeps the alpha, which tells the visible word from the hidden one; a plain SetColor
    // could make both show.
    Tint(*BadgeTextOn, colors.TextBadge);
    Tint(*BadgeTextOff, colors.TextBadge);
    Tint(*BackgroundOutline, colors.AccentColor);
}

void JexoToggleButton::JoinColors(Sequence& press, const ButtonColors& colors, float seconds) {
    auto join = [&](Graphic* graphic, const Color& color) {
        press.Join(Tween::ColorTo(graphic, color, seconds)->SetEase(Curves::Default()));
    };
    // Labels and outline are left out: a colour tween would change their alpha as well and fight
    // with a running slide. ApplyColors tints them when the press sequence ends.
    join(&*Background, colors.BackgroundColor);
    join(&*Icon, colors.AccentColor);
    join(&*Text, _isOn ? colors.AccentColor : colors.Text);
    join(&*BadgeBackground, _isOn ? colors.AccentColor : colors.DisableColor);
}

// The word for "on" waits below the badge, the word for "off" above it.
void JexoToggleButton::PlaceLabels(bool isOn) {
    float away = HiddenOffset(*BadgeTextOff);
    // The flag doubles as alpha, 1 or 0. With an offset of 18, "on" puts the words at 0 and 18,
    // "off" at -18 and 0.
    Place(*BadgeTextOn, isOn ? 0 : -away, isOn);
    Place(*BadgeTextOff, isOn ? away : 0, !isOn);
}

void JexoToggleButton::UpdateStateInstant() {
    FitBadge(*BadgeTextOn, *BadgeTextOff);
    PlaceLabels(_isOn);
    BackgroundOutline->SetAlpha(_isOn);
}

std::shared_ptr<Sequence> JexoToggleButton::UpdateState(bool isOn, bool instant) {
    // Has to precede the change of _isOn: the old sequence's OnKill reads it and would otherwise
    // finish in the new state.
    KillUpdateBadgeAnimations();
    _isOn = isOn;
    if (instant) {
        UpdateStateInstant();
        return nullptr;
    }
    // Starts from the opposite state whatever was shown, so a call with the same value plays the
    // slide again.
    PlaceLabels(!isOn);
    float away = HiddenOffset(*BadgeTextOff), seconds = Animation.PressUpDuration;
    std::shared_ptr<Sequence> change = StartBadgeChange(*BadgeTextOn, *BadgeTextOff);
    JoinSlide(*change, *BadgeTextOn, isOn ? 0 : -away, isOn, seconds);
    JoinSlide(*change, *BadgeTextOff, isOn ? away : 0, !isOn, seconds);
    // When the sequence is killed, UpdateStateInstant sets widths, places and alphas from _isOn,
    // which already holds the new state.
    return change->Join(Tween::FadeTo(BackgroundOutline, isOn, seconds)->SetEase(Curves::Default()))
        ->OnKill(this, &JexoToggleButton::UpdateStateInstant);
}

}  // namespace vellicor::ui
