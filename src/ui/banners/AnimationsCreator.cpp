/*
 * Builds the tween sequences that show, move and press banners. Each method picks the tweens and
 * their end values, and SetupSequence gives them a common delay, curve and callbacks and ties them
 * to the banner's node.
 */
#include "ui/banners/AnimationsCreator.h"

#include <initializer_list>

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"

namespace vellicor::ui::banners {

namespace {

constexpr float PressedAlpha = 0.8f;
constexpr float PressedScale = 0.9f;
// How far the content moves down while pressed; the caller negates it for y.
constexpr float PressedDrop = 2;

// Plays the tweens side by side.
Sequence::Pointer SetupSequence(const SequenceParameters& p, std::initializer_list<Tween::Pointer> tweens) {
    Node* node = p.Target.SelfRt()->GetNode();
    Sequence::Pointer sequence = Sequence::Make()->SetEase(Ease::Linear)->SetLink(node)->SetId(node);
    // Inserted at the delay, so OnStart runs when the tweens begin and not when the waiting does.
    if (p.OnStart) sequence->InsertCallback(p.Delay, p.OnStart);
    if (p.OnComplete) sequence->OnComplete(p.OnComplete);
    for (const Tween::Pointer& tween : tweens) {
        if (!p.Curve.Empty()) tween->SetEase(p.Curve);
        sequence->Insert(p.Delay, tween);
    }
    return sequence;
}

// Scales and moves the content rather than the banner's own rectangle, which the other sequences
// here animate. The position is absolute, so the content has to rest at the origin: a press leads
// to y = -2, a release back to 0.
Sequence::Pointer PressSequence(const SequenceParameters& p, float alpha, float scale, float y) {
    return SetupSequence(p, {Tween::FadeTo(p.Target.GetCanvasGroup(), alpha, p.Duration),
                             Tween::ScaleTo(p.Target.ContentRt(), scale, p.Duration),
                             Tween::MoveTo(p.Target.ContentRt(), {0, y, 0}, p.Duration)});
}

}  // namespace

Sequence::Pointer AnimationsCreator::ScaleAndFadeSequence(const SequenceParameters& p, Vec3 scale, float alpha) {
    return SetupSequence(p, {Tween::ScaleTo(p.Target.SelfRt(), scale, p.Duration),
                             Tween::FadeTo(p.Target.GetCanvasGroup(), alpha, p.Duration)});
}

Sequence::Pointer AnimationsCreator::GetMoveSequence(const SequenceParameters& p, Vec3 position) {
    return SetupSequence(p, {Tween::MoveTo(p.Target.SelfRt(), position, p.Duration)});
}

Sequence::Pointer AnimationsCreator::GetFadeInSequence(const SequenceParameters& p) {
    // Takes effect at once, so the banner is already invisible during the delay.
    p.Target.GetCanvasGroup()->SetAlpha(0);
    return SetupSequence(p, {Tween::FadeTo(p.Target.GetCanvasGroup(), 1, p.Duration)});
}

Sequence::Pointer AnimationsCreator::BannerPointerDownSequence(const SequenceParameters& p) {
    return PressSequence(p, PressedAlpha, PressedScale, -PressedDrop);
}

Sequence::Pointer AnimationsCreator::BannerPointerUpSequence(const SequenceParameters& p) {
    return PressSequence(p, 1, 1, 0);
}

}  // namespace vellicor::ui::banners
