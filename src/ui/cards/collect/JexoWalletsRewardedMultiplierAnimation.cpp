/*
 * Builds the timelines that bring up a multiplier's picture with its two shines and rays and take
 * them away again. ShowSequence comes first, since it activates the node and sets the sprite;
 * HideSequence or MoveAndHideSequence then ends the display. All three work on the same images, so
 * each timeline has a kill callback that runs Reset to put alpha, scale and position into a known
 * state. MoveAndHideSequence lays the fades of the shines and rays over the picture's flight,
 * which MoveToTargetAndHideSequence builds.
 */
#include "ui/cards/collect/JexoWalletsRewardedMultiplierAnimation.h"

#include "ui/cards/AnimationConstants.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

namespace {

// Puts fades and scalings that share an easing on a timeline.
struct ImageSteps {
    // Held by reference: the steps only write to the sequence, so a value must not outlive it.
    Sequence& Timeline;
    Easing Shared;

    void Fade(const Ref<Image>& image, float at, float alpha, float seconds) const {
        Timeline.Insert(at, Tween::FadeTo(image, alpha, seconds)->SetEase(Shared));
    }
    void Scale(const Ref<Image>& image, float at, float scale, float seconds) const {
        Timeline.Insert(at, Tween::ScaleTo(image, scale, seconds)->SetEase(Shared));
    }
    void FadeAndScale(const Ref<Image>& image, float at, float alpha, float scale, float seconds) const {
        Fade(image, at, alpha, seconds);
        Scale(image, at, scale, seconds);
    }
};

}  // namespace

Sequence::Pointer JexoWalletsRewardedMultiplierAnimation::ShowSequence(
    const JexoWidgetsRewardedMultipliersSettings::MultiplierSettings& settings) {
    GetNode()->SetActive(true);
    // Clears what an earlier run left: the images are transparent at scale 1, and the picture is
    // back at its place.
    Reset(0);
    _multiplierImage->SetSprite(settings.Sprite);
    // Has to follow Reset, which sets this scale to 1. The picture grows from nothing, while the
    // shines start at scale 1.
    _multiplierImage->GetNode()->SetScale(0);

    auto sequence = Sequence::Make();
    ImageSteps{*sequence, MultiplierAnimShowEase1}.FadeAndScale(_shineImage1, 0, 1, MultiplierAnimShowScaleMax1,
                                                                MultiplierAnimShowDuration1);
    ImageSteps burst{*sequence, MultiplierAnimShowEase2};
    burst.FadeAndScale(_shineImage2, MultiplierAnimShowDelay2, 1, MultiplierAnimShowScaleMax2,
                       MultiplierAnimShowDuration2);
    burst.FadeAndScale(_multiplierImage, MultiplierAnimShowDelay2, 1, MultiplierAnimShowMultiplierScaleMax,
                       MultiplierAnimShowDuration2);

    // From here the picture springs back to scale 1 and the rays fade in. The shines' way back is
    // timed from the same moment.
    constexpr float Settle = MultiplierAnimShowRaysDelay;
    ImageSteps{*sequence, MultiplierAnimShowSpringEase}.Scale(_multiplierImage, Settle, 1, SpringCurveDuration);
    for (const Ref<Image>& ray : _rays) {
        ImageSteps{*sequence, MultiplierAnimShowRaysEase}.Fade(ray, Settle, 1, MultiplierAnimShowRaysFadeDuration);
    }
    ImageSteps back{*sequence, MultiplierAnimShowBackEase};
    back.Scale(_shineImage2, Settle + MultiplierAnimShowShine2BackOffset, 1, MultiplierAnimShowShine2BackDuration);
    back.Scale(_shineImage1, Settle + MultiplierAnimShowShine1BackOffset, 1, MultiplierAnimShowShine1BackDuration);
    // Matches the targets of the last tweens, alpha 1 and scale 1, so a killed timeline and a
    // finished one leave the same picture.
    return sequence->OnKill(this, [this] { Reset(1); });
}

Sequence::Pointer JexoWalletsRewardedMultiplierAnimation::HideSequence() {
    auto sequence = Sequence::Make();
    ImageSteps shines{*sequence, MultiplierAnimHideShineEase};
    for (const Ref<Image>& shine : {_shineImage1, _shineImage2}) {
        shines.Fade(shine, MultiplierAnimHideShineFadeDelay, 0, MultiplierAnimHideShineFadeDuration);
        shines.Scale(shine, 0, MultiplierAnimHideShineScaleUp, MultiplierAnimHideShineScaleDuration);
    }
    ImageSteps picture{*sequence, MultiplierAnimHideMultiplierEase};
    picture.Fade(_multiplierImage, MultiplierAnimHideMultiplierFadeDelay, 0, MultiplierAnimHideMultiplierFadeDuration);
    picture.Scale(_multiplierImage, 0, MultiplierAnimHideMultiplierScaleUp, MultiplierAnimHideMultiplierScaleDuration);
    for (const Ref<Image>& ray : _rays) {
        ImageSteps{*sequence, MultiplierAnimHideRaysEase}.FadeAndScale(ray, 0, 0, MultiplierAnimHideRayScaleUp,
                                                                       MultiplierAnimHideRayDuration);
    }
    // The tweens end at a larger scale. Setting it back to 1 can't be seen at alpha 0.
    return sequence->OnKill(this, [this] { Reset(0); });
}

Sequence::Pointer JexoWalletsRewardedMultiplierAnimation::MoveAndHideSequence(const Node& target) {
    auto sequence = MoveToTargetAndHideSequence(target.WorldPosition());
    ImageSteps steps{*sequence, MultiplierAnimMoveHideEase};
    for (const Ref<Image>& shine : {_shineImage1, _shineImage2}) {
        steps.Fade(shine, MultiplierAnimMoveHideFadeDelay, 0, MultiplierAnimMoveHideFadeDuration);
        steps.Scale(shine, MultiplierAnimMoveHideScaleDelay, MultiplierAnimMoveHideShineScaleUp,
                    MultiplierAnimMoveHideScaleDuration);
    }
    for (const Ref<Image>& ray : _rays) {
        steps.FadeAndScale(ray, MultiplierAnimMoveHideFadeDelay, 0, MultiplierAnimMoveHideRayScaleUp,
                           MultiplierAnimMoveHideScaleDuration);
    }
    return sequence->OnKill(this, [this] { Reset(0); });
}

// The picture backs away to the corner opposite the target, holds, and then swings into it.
Sequence::Pointer JexoWalletsRewardedMultiplierAnimation::MoveToTargetAndHideSequence(Vec3 end) {
    constexpr float SideTolerance = 0.1f;
    constexpr auto World = Tween::Space::World;
    Node* picture = _multiplierImage->GetNode();
    Area area = _area->WorldBounds();
    // A target up to 0.1 to the left still counts as being on the right, so a picture level with
    // its target takes one fixed side.
    bool fliesRight = picture->WorldPosition().x < end.x + SideTolerance;
    float side = fliesRight ? 1 : -1;
    Vec3 start{fliesRight ? area.x : area.MaxX(), area.y, end.z};
    // The control points make the path leave upwards and arrive sideways when the target lies
    // above the start. From start (0, 0) to end (4, 6), `out` is (0, 2) and `in` is (1, 6). Flying
    // left mirrors this through `side`.
    Vec3 out = start + Vec3(0, side * (end.x - start.x) / 2);
    Vec3 in = end + Vec3(side * (start.y - end.y) / 2, 0);

    auto scaleTo = [&](float scale, float seconds, Easing easing) {
        return Tween::ScaleTo(picture, scale, seconds)->SetEase(easing);
    };
    // The hold is a scaling to the scale already reached, which only takes up time. PathTo gets
    // the end point first and then the two control points. The fade's delay counts from the start
    // of the whole sequence, not from the path.
    return Sequence::Make()
        ->Append(Tween::MoveTo(picture, start, MultiplierAnimMoveTargetDuration1, World)
                     ->SetEase(MultiplierAnimMoveTargetEase1))
        ->Join(
            scaleTo(MultiplierAnimMoveTargetScaleUp, MultiplierAnimMoveTargetDuration1, MultiplierAnimMoveTargetEase1))
        ->Append(scaleTo(MultiplierAnimMoveTargetScaleUp, MultiplierAnimMoveTargetHoldDuration,
                         MultiplierAnimMoveTargetEase1))
        ->Append(Tween::PathTo(picture, {end, out, in}, MultiplierAnimMoveTargetPathDuration,
                               {.Kind = Tween::PathKind::Cubic, .In = World})
                     ->SetEase(MultiplierAnimMoveTargetEase2))
        ->Join(scaleTo(MultiplierAnimMoveTargetScaleMin, MultiplierAnimMoveTargetPathDuration,
                       MultiplierAnimMoveTargetEase2))
        ->Insert(MultiplierAnimMoveTargetFadeDelay,
                 Tween::FadeTo(_multiplierImage, 0, MultiplierAnimMoveTargetFadeDuration)
                     ->SetEase(MultiplierAnimMoveTargetFadeEase));
}

void JexoWalletsRewardedMultiplierAnimation::Reset(float alpha) {
    auto reset = [&](const Ref<Image>& image) {
        image->SetAlpha(alpha);
        image->GetNode()->SetScale(1);
    };
    std::ranges::for_each(std::array{_shineImage1, _shineImage2, _multiplierImage}, reset);
    std::ranges::for_each(_rays, reset);
    // The flight moves the picture alone, so no other image needs its position back.
    _multiplierImage->GetNode()->SetPosition({});
}

}  // namespace vellicor::ui::cards
