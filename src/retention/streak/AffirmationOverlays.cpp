/*
 * Fills and animates the overlays that accompany a finished picture. Initialize stores the data
 * and writes the text, and must come before Play, which takes the shadow and the rays from that
 * data. Play starts those two and then lets the subclass fill a sequence in Animate. The
 * subclasses set their start values at once and insert movements at absolute times, so that parts
 * can overlap.
 */
#include "retention/streak/AffirmationOverlays.h"

#include "core/di/ProjectContext.h"
#include "core/extensions/TextMask.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/ShowText.h"
#include "ui/controls/Curves.h"

namespace vellicor::retention {

void AffirmationAnimationBase::Initialize(AffirmationData data) {
    _data = std::move(data);
    // The call is virtual, so an overlay that decorates its text does so for the first text as
    // well.
    UpdateText(_data.AffirmationText);
}

void AffirmationAnimationBase::UpdateText(const std::string& text) {
    presentation::ShowText(*_text, text);
}

void AffirmationAnimationBase::Play() {
    PlayShadowAnimation(StartDelay, 0.5f);
    PlayRaysAnimation(StartDelay, 0.5f);
    Animate(*Sequence::Make()->SetLink(this));
}

void AffirmationAnimationBase::PlayShadowAnimation(float delay, float duration) {
    if (!_data.GameScreenShadow) return;
    // The shadow is made transparent before it is switched on. Otherwise it would stand there at
    // full strength during the delay.
    _data.GameScreenShadow->Group->SetAlpha(0);
    _data.GameScreenShadow->SetActive(true);
    Tween::FadeTo(_data.GameScreenShadow->Group, 1, duration)->SetDelay(delay)->SetLink(this);
}

void AffirmationAnimationBase::PlayRaysAnimation(float delay, float duration) {
    if (!_data.Rays) return;
    _data.Rays->SetAlpha(0);
    _data.Rays->GetNode()->SetActive(true);
    Tween::FadeTo(_data.Rays, 1, duration)->SetDelay(delay)->SetLink(this);
    // The turning isn't given the delay, so the rays are already moving when they become visible.
    PlayRaysRotation();
}

// Relies on the caller having checked that there are rays. TurnRays may return no tween, and then
// there is nothing to link.
void AffirmationAnimationBase::PlayRaysRotation() {
    if (const auto turning = TurnRays(_data.Rays->GetNode(), _raysRotationSpeed)) turning->SetLink(this);
}

void Affirmation1Animation::Animate(Sequence& sequence) {
    _group->SetAlpha(0);
    sequence.Insert(StartDelay, Tween::FadeTo(_group, 1, 1));
}

void Affirmation2Animation::Animate(Sequence& sequence) {
    _image->SetAlpha(0);
    sequence.Insert(StartDelay, Tween::FadeTo(_image, 1, 0.3f));
    for (int line = 0; line < _text->LineCount(); ++line) {
        auto show = [lines = _lines, line](float alpha) { lines->SetLineAlpha(line, alpha); };
        sequence.Insert(0.75f + 0.25f * line, Tween::Value(0.0f, 1.0f, 0.5f, show)->SetEase(Ease::OutQuad));
    }
}

void Affirmation3Animation::Animate(Sequence& sequence) {
    _group->SetAlpha(0);
    _text->SetAlpha(0);
    // The shadow's own alpha is the target of its later fade, so it has to be read before it is
    // set to 0.
    const float shadowAlpha = _scrollShadow->Alpha();
    _scrollShadow->SetAlpha(0);
    _scrollRoot->GetNode()->SetScale(0.8f);
    _scrollRoot->SetWidth(_startSize);

    const Curve& soft = ui::Curves::Default();
    // The scroll pops up from 0.5 to 0.85 seconds and unrolls from 1.0 to 1.65. Its text fades in
    // from 1.2 to 1.5, while the scroll is still widening.
    sequence.Insert(StartDelay, Tween::ScaleTo(_scrollRoot, 1, 0.35f)->SetEase(CreateCurve(0.42f, 1.67f, 0.21f, 0.9f)));
    sequence.Insert(StartDelay, Tween::FadeTo(_group, 1, 0.2f)->SetEase(soft));
    sequence.Insert(1, Tween::WidthTo(_scrollRoot, _endSize, 0.65f)->SetEase(CreateCurve(0.39f, 1.29f, 0.35f, 0.98f)));
    sequence.Insert(1.1f, Tween::FadeTo(_scrollShadow, shadowAlpha, 0.1f)->SetEase(soft));
    sequence.Insert(1.2f, Tween::FadeTo(_text, 1, 0.3f)->SetEase(soft));
}

void DailyStreakAffirmation::UpdateText(const std::string& text) {
    const auto texts = ProjectContext::GetInstance<presentation::LocalizationController>();
    const std::string mask = texts->GetValueByKey("daily_streak_prewin_title");
    // Only the streak's length is wrapped in the colour; the words of the mask around it keep the
    // text's own.
    AffirmationAnimationBase::UpdateText(core::FillMask(mask, "<color=#BF360C>" + text + "</color>"));
}

void DailyStreakAffirmation::Animate(Sequence& sequence) {
    _group->SetAlpha(0);
    sequence.Insert(StartDelay, Tween::FadeTo(_group, 1, 0.6f));
    _flame.Light(sequence, StartDelay);
    // The sparks start half way through the group's fade, which runs from 0.5 to 1.1 seconds.
    _flame.StartSparks(sequence, 0.8f);
}

}  // namespace vellicor::retention
