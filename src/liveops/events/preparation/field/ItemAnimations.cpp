/*
 * Builds the tweens that make an item's picture come and go, timed in frames of 1/60 second. Fade
 * is the base: Swell adds growth and a glint to it, and the show and replace tweens append their
 * own endings to Swell. Both wear a glint material for the time of the tween and give the former
 * one back in the last callback. Nothing plays here; the caller gets a sequence that it can insert
 * into a longer one.
 */
#include "liveops/events/preparation/field/ItemAnimations.h"

#include "liveops/events/preparation/field/EventPreparationEffectsHelper.h"
#include "liveops/events/preparation/field/EventPreparationItem.h"

namespace vellicor::preparation {

namespace {

constexpr float ItemFrame = 1.f / 60, ItemBeat = 20 * ItemFrame;
// Half grey is neutral in overlay blending, so tinting with NoGlint leaves the picture as it is,
// and the brighter grey lightens it.
constexpr Color BrightGlint{207 / 255.f, 207 / 255.f, 207 / 255.f, 1}, NoGlint{0.5f, 0.5f, 0.5f, 1};

Sequence::Pointer GlintTo(const std::shared_ptr<Material>& glint, const Color& color, float duration = ItemBeat) {
    return EventPreparationEffectsHelper::GetColorTween(glint, color, LightingOverlayType::Overlay, duration,
                                                        Ease::Linear);
}

}  // namespace

Sequence::Pointer EventPreparationItemAnimationBase::Fade(bool appears, float duration, Ease ease, float delay) const {
    const Ref<Image> picture = _item.Picture;
    const Color shown = _item.Settings().Color;
    // The alpha is set in a callback, so it changes only once the delay has passed. Until then the
    // picture keeps the look it had, and a caller that wants it hidden while it waits must clear
    // it itself.
    return Sequence::Make()
        ->AppendInterval(delay)
        ->AppendCallback(picture, [=] { picture->SetAlpha(appears ? 0 : shown.a); })
        ->Append(Tween::ColorTo(picture, appears ? shown : _item.ColorClear(), duration)->SetEase(ease));
}

// ---- Things ----

Sequence::Pointer EventPreparationItemAnimationObject::Swell(const std::shared_ptr<Material>& glint,
                                                             float delay) const {
    const Ref<Image> picture = _item.Picture;
    // The joined tweens start together with the colour tween, after the delay. InsertCallback
    // counts from the start of the sequence, so it needs the delay again to swap the material at
    // that same moment.
    return Fade(true, ItemBeat, Ease::Unset, delay)
        ->Join(Tween::ScaleTo(picture, _item.GetScalesForAnimations().first, ItemBeat))
        ->Join(GlintTo(glint, BrightGlint))
        ->InsertCallback(delay, picture, [=] { picture->SetSharedMaterial(glint); });
}

// Reads the current material when the tween is built, not when it ends, so call it while the
// picture still wears its own. The picture may be gone by the time the callback runs, hence the
// check.
Action EventPreparationItemAnimationObject::RestoringMaterial() const {
    return [picture = _item.Picture, before = _item.Picture->SharedMaterial()] {
        if (picture) picture->SetSharedMaterial(before);
    };
}

// After the delay come four beats of 20 frames: up, down with the burst at its end (frame 40),
// back to full size, and a last loss of glint. The material returns at frame 80.
Tween::Pointer EventPreparationItemAnimationObject::GetShowTween(Highlight material, float delay,
                                                                 Action playEffect) const {
    const std::shared_ptr<Material> glint = EventPreparationEffectsHelper::CopyTint(material);
    return Swell(glint, delay)
        ->Append(Tween::ScaleTo(_item.Picture, _item.GetScalesForAnimations().second, ItemBeat))
        ->Join(GlintTo(glint, NoGlint))
        ->AppendCallback([playEffect] { Call(playEffect); })
        ->Append(Tween::ScaleTo(_item.Picture, 1, ItemBeat))
        ->Join(GlintTo(glint, BrightGlint))
        ->Append(GlintTo(glint, NoGlint))
        ->AppendCallback(RestoringMaterial());
}

// The burst comes at frame 20, sooner than in the show tween. The glint takes 35 frames to go and
// outlasts the scaling, so the material is restored at frame 55.
Tween::Pointer EventPreparationItemAnimationObject::GetReplaceTween(Highlight material, float delay,
                                                                    Action playEffect) const {
    const std::shared_ptr<Material> glint = EventPreparationEffectsHelper::CopyTint(material);
    return Swell(glint, delay)
        ->AppendCallback([playEffect] { Call(playEffect); })
        ->Append(Tween::ScaleTo(_item.Picture, 1, ItemBeat))
        ->Join(GlintTo(glint, NoGlint, 35 * ItemFrame))
        ->AppendCallback(RestoringMaterial());
}

// Dips for 15 frames, rises for 25, and bursts at frame 40 before the picture shrinks and clears.
Tween::Pointer EventPreparationItemAnimationObject::GetHideTween(float delay, Action playEffect) const {
    constexpr Color Faded{0.8f, 0.8f, 0.8f, 0.8f};
    constexpr float Dip = 15 * ItemFrame, Rise = 25 * ItemFrame, HiddenScale = 0.8f;
    const Ref<Image>& picture = _item.Picture;
    const auto [up, down] = _item.GetScalesForAnimations();
    return Sequence::Make()
        ->AppendInterval(delay)
        ->Append(Tween::ScaleTo(picture, down, Dip))
        ->Join(Tween::ColorTo(picture, Faded, Dip))
        ->Append(Tween::ScaleTo(picture, up, Rise))
        ->Join(Tween::ColorTo(picture, White, Rise))
        ->AppendCallback([playEffect] { Call(playEffect); })
        ->Append(Tween::ScaleTo(picture, HiddenScale, Rise))
        ->Join(Tween::ColorTo(picture, Faded, Dip + ItemBeat))
        ->Join(Tween::ColorTo(picture, _item.ColorClear(), ItemBeat)->SetDelay(Dip));
}

Tween::Pointer EventPreparationItemAnimationObject::Blink(bool appears) const {
    constexpr int Fades = 5;
    const Sequence::Pointer blinks = Sequence::Make();
    // The number of fades must be odd: the fades 0, 2 and 4 go the wanted way and 1 and 3 go back,
    // so the last one ends in the wanted state. Five of 0.4 seconds take 2 seconds.
    for (int i = 0; i < Fades; ++i) blinks->Append(Fade(appears == (i % 2 == 0), AppearDuration, Ease::OutSine));
    return blinks;
}

}  // namespace vellicor::preparation
