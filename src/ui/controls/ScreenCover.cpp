/*
 * Covers the screen with a colour, at once or by a fade of its alpha. Each fade first goes through
 * SetCovered, which ends the previous one and puts the full colour back. The graphic is switched
 * off when a fade ends, except after covering with StaysUp.
 */
#include "ui/controls/ScreenCover.h"

namespace vellicor::ui {

ScreenCover::Easing ScreenCover::EasingOf(Ease ease) {
    return [ease](double time) { return Progress(ease, time); };
}

ScreenCover::Easing ScreenCover::EasingOf(const Curve& curve) {
    // The curve is captured by value, because the fade outlives the caller's reference.
    return [curve](double time) { return curve(static_cast<float>(time)); };
}

Color ScreenCover::CoverColor() const {
    return ColorKey.empty() || !_source ? FixedColor : _source->FindColor(ColorKey).value_or(FixedColor);
}

void ScreenCover::SetCovered(bool covered) {
    SafeKill(_fade);
    Cover->SetColor(CoverColor());
    Cover->GetNode()->SetActive(covered);
}

std::shared_ptr<Sequence> ScreenCover::Fade(bool covers, float seconds, Easing easing) {
    SetCovered(true);
    // Read after the colour was reset, so an interrupted fade can't lower the opacity aimed at.
    float full = Cover->Alpha();
    if (covers) Cover->SetAlpha(0);
    _fade = Sequence::Make()->SetLink(this);
    _fade->Append(Tween::FadeTo(Cover, covers ? full : 0, seconds)->SetEase(std::move(easing)));
    if (covers && StaysUp) return _fade;

    // The completion of this fade may have started the next one.
    auto hide = [this, fade = _fade.get()] {
        if (_fade.get() == fade) Cover->GetNode()->SetActive(false);
    };
    return _fade->OnKill(this, hide);
}

}  // namespace vellicor::ui
