/*
 * Pairs a small easing type with the tuning table for the cards, the collect screen, the badges
 * and the multiplier. An Easing holds a standard ease or the address of a curve function, and
 * works out the progress when it is called with a time. Because it stores only an address, the
 * constants can be constexpr and need no curve to be built first. Several delays and durations
 * below form groups whose sums match, so a change to one calls for a look at its neighbours.
 */
#pragma once

#include "engine/Namespaces.h"
#include "engine/tween/Ease.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui::cards {

using CurveGetter = const Curve& (*)();

// A standard ease or a named curve. A tween takes either through SetEase.
class Easing {
public:
    // Not explicit, so that a constant or an argument can be written as a plain Ease. The curve
    // pointer stays null, which is what marks this case.
    constexpr Easing(Ease ease) : _ease(ease) {}
    // Takes a function rather than a Curve, so no curve is evaluated here. A null pointer leaves
    // the default ease in force, which makes the easing linear.
    constexpr Easing(CurveGetter curve) : _curve(curve) {}
    // The ease is read only when there is no curve. The getter is called again at each evaluation,
    // so it should return a stored curve instead of building one. The time is narrowed to float
    // for a curve but not for an ease.
    double operator()(double time) const { return _curve ? _curve()(static_cast<float>(time)) : Progress(_ease, time); }

private:
    Ease _ease = Ease::Linear;
    CurveGetter _curve = nullptr;
};

// Every timing of the cards and of the collect screen. Times are seconds, scales are factors of the natural size,
// angles are degrees and offsets are canvas units.
namespace AnimationConstants {

// Both spring curves are built with this duration, so a change here alters SpringCurve1 and
// SpringCurve2 together.
inline constexpr float SpringCurveDuration = 2;

// These four constants point to functions from Curves, while the getters declared after them are
// defined in AnimationConstants.cpp. Both sorts have the same signature, so either can initialise
// an Easing. They have to stay above the constants that use them.
inline constexpr CurveGetter DefaultCurve = Curves::Default;
inline constexpr CurveGetter JexoOutCurve = Curves::EaseOut;
inline constexpr CurveGetter JexoInCurve = Curves::EaseIn;
inline constexpr CurveGetter CustomCurve1 = Curves::SteepInOut;
const Curve& AdBadgeScaleCurve();
const Curve& CustomCurve2();
const Curve& CustomCurve3();
const Curve& CustomCurve4();
const Curve& SpringCurve1();
const Curve& SpringCurve2();

// ---- Cards in their host's column ----
inline constexpr float WidgetsAppearDelay = 0.1f;
inline constexpr float WidgetAppearDuration = 0.3f;
// Equal to Constants::Layout::SpaceBetweenWidgets but not tied to it, so a change to the column's
// spacing doesn't reach this offset.
inline constexpr float WidgetAppearAnimationOffset = 24;
inline constexpr float WidgetMoveDuration = 0.3f;
inline constexpr float WidgetScrollDuration = 1;

// ---- The locked state: its slider, the unlock, and a locked card that goes ----
inline constexpr float WidgetDefaultStartAnimationDelay = 0.3f;
inline constexpr float WidgetProgressDuration = 0.5f;
inline constexpr Easing SliderAnimateEase = Ease::InOutSine;
inline constexpr float WidgetStateChangeProgressDuration = 0.2f;
inline constexpr Easing ProgressFillEase = Ease::Linear;
// Together with the 0.3 s duration on the next line, this delay puts the end of the step at 0.6 s.
inline constexpr float WidgetStateChangeLockedStateStartHideDelay = 0.3f;
inline constexpr float WidgetStateChangeHideAnimationDuration = 0.3f;
inline constexpr Easing WidgetStateChangeHideFadeEase = DefaultCurve;
inline constexpr float WidgetStateChangePromoStateLockerScale = 0.75f;
inline constexpr Easing WidgetStateChangeLockerScaleEase = JexoOutCurve;
inline constexpr float WidgetStateChangePromoStateStartScale = 0.85f;
// Played back to back, the five phase durations add up to 0.2 + 0.3 + 0.1 + 0.07 + 0.07 = 0.74 s.
// Phase 5 has a duration and an ease but no scales of its own in this table.
inline constexpr float WidgetStateChangeScaleDurationPhase1 = 0.2f;
// The rect's scales stay closer to 1 than the button's: 0.96 to 1.04 against 0.75 to 1.1. For a
// rect 343 units wide that is a range of about 329 to 357 units.
inline constexpr float WidgetStateChangeScaleRectPhase1 = 0.96f;
inline constexpr float WidgetStateChangeScaleButtonPhase1 = 0.75f;
inline constexpr Easing WidgetStateChangeEase1 = JexoOutCurve;
inline constexpr float WidgetStateChangeScaleDurationPhase2 = 0.3f;
inline constexpr float WidgetStateChangeScaleRectPhase2 = 1.04f;
inline constexpr float WidgetStateChangeScaleButtonPhase2 = 1.1f;
inline constexpr float WidgetStateChangeScaleDurationPhase3 = 0.1f;
inline constexpr float WidgetStateChangeScaleRectPhase3 = 1;
inline constexpr float WidgetStateChangeScaleButtonPhase3 = 1;
inline constexpr float WidgetStateChangeScaleDurationPhase4 = 0.07f;
inline constexpr float WidgetStateChangeScaleRectPhase4 = 0.99f;
inline constexpr float WidgetStateChangeScaleButtonPhase4 = 0.97f;
inline constexpr Easing WidgetStateChangeEase34 = JexoInCurve;
inline constexpr float WidgetStateChangeScaleDurationPhase5 = 0.07f;
inline constexpr Easing WidgetStateChangeEase5 = JexoOutCurve;
inline constexpr float WidgetStateChangeLayoutDelay = 1.61f;
inline constexpr float WidgetStateChangeLayoutDuration = 0.2f;
inline constexpr float WidgetHideScalePhase1 = 1.06f;
inline constexpr float WidgetHideScalePhase2 = 0.5f;
// The three delays rise, with gaps of 0.42 s and 0.14 s. If they count from one start, moving one
// past its neighbour swaps the order of the phases.
inline constexpr float WidgetHideDelayPhase1 = 1;
inline constexpr float WidgetHideDelayPhase2 = 1.42f;
inline constexpr float WidgetHideDelayPhase3 = 1.56f;
inline constexpr float WidgetHideChangeLayoutDuration = 0.4f;
inline constexpr Easing WidgetHideEase = DefaultCurve;
inline constexpr Easing WidgetHideTimerScaleEase = JexoOutCurve;

// ---- The collect screen ----
inline constexpr float CollectScreenBackgroundFadeInDuration = 0.4f;
inline constexpr Easing CollectScreenBackgroundFadeInEase = DefaultCurve;
inline constexpr float CollectScreenScaleDelay = 0.1f;
// If each item waits one step longer than the one before it, the third starts at 0.1 + 2 * 0.065 =
// 0.23 s.
inline constexpr float CollectScreenScaleStepDelay = 0.065f;
inline constexpr float CollectScreenMoveUpDelay = 0.2f;
inline constexpr float CollectScreenMoveUpDuration = 0.3f;
inline constexpr Easing CollectScreenMoveUpEase = DefaultCurve;
inline constexpr float CollectScreenMoveToChipsInterval = 0.1f;
inline constexpr float CollectScreenButtonFadeDuration = 0.3f;
// A CurveGetter rather than an Easing, because an Easing gives out only the progress, while
// calling this returns the Curve itself.
inline constexpr CurveGetter CollectScreenWinButtonFadeCurve = DefaultCurve;

// ---- Reward badges ----
inline constexpr float BadgeFadeInDuration = 0.1f;
inline constexpr Easing BadgeFadeInEase = DefaultCurve;
// With a common start, the 0.1 s fade-in is over after a third of this scaling, so the rest of the
// growth is seen at full opacity.
inline constexpr float BadgeScaleDuration = 0.3f;
inline constexpr float BadgeShowScaleMin = 0.5f;
inline constexpr Easing BadgeScaleEase = DefaultCurve;
inline constexpr float BadgeAdShowDelay = 0.2f;
inline constexpr float BadgeAdShowDuration = 0.3f;
inline constexpr Easing BadgeAdScaleEase = AdBadgeScaleCurve;
inline constexpr Easing BadgeAdFadeEase = DefaultCurve;
inline constexpr float BadgeMoveUpScaleMax = 1.3f;
inline constexpr float BadgeMoveUpAmountScaleMin = 0.5f;
inline constexpr float BadgeMoveUpScaleFadeDuration = 0.3f;
inline constexpr Easing BadgeMoveUpEase = DefaultCurve;
inline constexpr float BadgeMoveToChipsDuration = 0.35f;
// The path and the scale use the same curve, so over equal durations they advance in step.
// Changing only one of them breaks that.
inline constexpr CurveGetter BadgeMoveToChipsPathCurve = CustomCurve3;
inline constexpr float BadgeMoveToChipsArcAngle = 62;
inline constexpr Easing BadgeMoveToChipsAnchorPosEase = DefaultCurve;
inline constexpr Easing BadgeMoveToChipsScaleEase = CustomCurve3;
inline constexpr float BadgeMoveToChipsFadeDelay = 0.25f;
inline constexpr float BadgeMoveToChipsFadeDuration = 0.3f;
inline constexpr Easing BadgeMoveToChipsFadeEase = Ease::InSine;
// Run one after another, the two delays and two durations of the doubling take 0.2 + 0.75 + 0.2 +
// 0.2 = 1.35 s.
inline constexpr float BadgeDoubleDelay = 0.2f;
inline constexpr float BadgeDoubleDuration = 0.75f;
inline constexpr float BadgeDoubleMaxScale = 1.15f;
inline constexpr Easing BadgeDoubleEase = DefaultCurve;
inline constexpr float BadgeDoubleBackDelay = 0.2f;
inline constexpr float BadgeDoubleBackDuration = 0.2f;
inline constexpr Easing BadgeDoubleBackEase = DefaultCurve;
inline constexpr Easing BadgeSizeDeltaEase = Ease::Linear;
inline constexpr float BadgeFragmentsChangeInterval = 0.05f;
// Nine intervals of 0.05 s come to 0.45 s. A higher limit stretches that total unless the interval
// shrinks with it.
inline constexpr int BadgeFragmentsLimit = 9;
inline constexpr float BadgeBounceScaleDuration = 0.2f;
inline constexpr float BadgeBounceScaleMin = 0.8f;
inline constexpr Easing BadgeBounceMinEase = Ease::Linear;
inline constexpr float BadgeBounceScaleMax = 1.2f;
inline constexpr Easing BadgeBounceMaxEase = Ease::Linear;
inline constexpr Easing BadgeBounceBackEase = DefaultCurve;
inline constexpr float BadgeShakeDuration = 0.07f;
// The angles change sign each time and shrink, like a swing that dies down. At 0.07 s each, the
// four take 0.28 s. The last is 5 degrees, so the return to 0 is not among them.
inline constexpr float BadgeShakeAngle1 = -24;
inline constexpr float BadgeShakeAngle2 = 16;
inline constexpr float BadgeShakeAngle3 = -10;
inline constexpr float BadgeShakeAngle4 = 5;
inline constexpr Easing BadgeShakeEase = DefaultCurve;
inline constexpr Easing BadgeHideFadeEase = DefaultCurve;
inline constexpr float BadgeShineDuration = 1;
inline constexpr Easing BadgeShineEase = CustomCurve1;
inline constexpr Easing BadgeButtonFadeEase = DefaultCurve;

// ---- Wallet chips ----
inline constexpr float ChipsFragmentsChangeInterval = 0.05f;
// The chips have the same interval and limit as the badges but in constants of their own, so both
// pairs need the same edit if the two are to keep one pace.
inline constexpr int ChipsFragmentsLimit = 9;
inline constexpr float ChipsIconScaleDuration = 0.3f;
inline constexpr float ChipsIconScale = 1.25f;
inline constexpr Easing ChipsIconScaleEase = DefaultCurve;
inline constexpr Easing ChipsSizeDeltaEase = Ease::Linear;

// ---- The multiplier selector ----
inline constexpr float MultiplierSelectorPartBorderShowDuration = 0.02f;
inline constexpr Easing MultiplierSelectorPartBorderShowEase = Ease::Linear;
inline constexpr float MultiplierSelectorPartInterval = 0.6f;
// Delay and shine together last 0.3 + 1.5 = 1.8 s, which is three part intervals of 0.6 s. Parts
// started one interval apart therefore overlap in their shines.
inline constexpr float MultiplierSelectorPartShineDelay = 0.3f;
inline constexpr float MultiplierSelectorPartShineDuration = 1.5f;
inline constexpr Easing MultiplierSelectorPartShineEase = DefaultCurve;
inline constexpr float MultiplierSelectorPartScaleMax = 1.4f;
inline constexpr float MultiplierSelectorPartScaleBackDuration = 0.3f;
inline constexpr Easing MultiplierSelectorPartScaleBackEase = DefaultCurve;
inline constexpr Easing MultiplierSelectorPartBorderFadeEase = Ease::Linear;
inline constexpr Easing MultiplierSelectorPartSpringEase = SpringCurve2;
inline constexpr float MultiplierSelectorShowDuration = 0.4f;
inline constexpr Easing MultiplierSelectorShowEase = DefaultCurve;
inline constexpr Easing MultiplierSelectorHideEase = DefaultCurve;
inline constexpr float MultiplierSelectorMoveDuration = 1;
inline constexpr Easing MultiplierSelectorMoveEase = Ease::Linear;

// ---- The multiplier that pops up after a boost ----
inline constexpr float MultiplierAnimShowDuration1 = 0.4f;
inline constexpr float MultiplierAnimShowScaleMax1 = 1.3f;
inline constexpr Easing MultiplierAnimShowEase1 = DefaultCurve;
// From a common start, this delay and the 0.2 s duration after it end at 0.4 s. That is also the
// length of the first show step and the delay of the rays, so the three values belong together.
inline constexpr float MultiplierAnimShowDelay2 = 0.2f;
inline constexpr float MultiplierAnimShowDuration2 = 0.2f;
inline constexpr float MultiplierAnimShowScaleMax2 = 1.3f;
inline constexpr float MultiplierAnimShowMultiplierScaleMax = 1.6f;
inline constexpr Easing MultiplierAnimShowEase2 = JexoOutCurve;
inline constexpr float MultiplierAnimShowRaysDelay = 0.4f;
inline constexpr float MultiplierAnimShowRaysFadeDuration = 0.6f;
inline constexpr Easing MultiplierAnimShowRaysEase = DefaultCurve;
// The two shines start back at different offsets but finish together: 0.2 + 0.4 and 0.3 + 0.3 both
// give 0.6 s. Shift an offset and its duration has to change by the opposite amount.
inline constexpr float MultiplierAnimShowShine2BackOffset = 0.2f;
inline constexpr float MultiplierAnimShowShine2BackDuration = 0.4f;
inline constexpr float MultiplierAnimShowShine1BackOffset = 0.3f;
inline constexpr float MultiplierAnimShowShine1BackDuration = 0.3f;
inline constexpr Easing MultiplierAnimShowBackEase = DefaultCurve;
inline constexpr Easing MultiplierAnimShowSpringEase = SpringCurve1;
// Each fade is timed to end with its scaling. For the shine 0.3 + 0.1 = 0.4 s, and for the
// multiplier 0.1 + 0.2 = 0.3 s, the same as their scale durations.
inline constexpr float MultiplierAnimHideShineFadeDelay = 0.3f;
inline constexpr float MultiplierAnimHideShineFadeDuration = 0.1f;
inline constexpr float MultiplierAnimHideShineScaleUp = 1.6f;
inline constexpr float MultiplierAnimHideShineScaleDuration = 0.4f;
inline constexpr Easing MultiplierAnimHideShineEase = JexoInCurve;
inline constexpr float MultiplierAnimHideMultiplierFadeDelay = 0.1f;
inline constexpr float MultiplierAnimHideMultiplierFadeDuration = 0.2f;
inline constexpr float MultiplierAnimHideMultiplierScaleUp = 1.6f;
inline constexpr float MultiplierAnimHideMultiplierScaleDuration = 0.3f;
inline constexpr Easing MultiplierAnimHideMultiplierEase = JexoInCurve;
inline constexpr float MultiplierAnimHideRayScaleUp = 1.3f;
inline constexpr float MultiplierAnimHideRayDuration = 0.4f;
inline constexpr Easing MultiplierAnimHideRaysEase = JexoInCurve;
// Here the fade ends first, at 0.2 + 0.25 = 0.45 s, and the scaling at 0.25 + 0.3 = 0.55 s, so the
// last 0.1 s of scaling is already invisible.
inline constexpr float MultiplierAnimMoveHideFadeDelay = 0.2f;
inline constexpr float MultiplierAnimMoveHideFadeDuration = 0.25f;
inline constexpr float MultiplierAnimMoveHideScaleDelay = 0.25f;
inline constexpr float MultiplierAnimMoveHideScaleDuration = 0.3f;
inline constexpr float MultiplierAnimMoveHideShineScaleUp = 1.6f;
inline constexpr float MultiplierAnimMoveHideRayScaleUp = 1.3f;
inline constexpr Easing MultiplierAnimMoveHideEase = JexoInCurve;
// The first step, the hold and the path take 0.2 + 0.1 + 0.3 = 0.6 s in a row.
inline constexpr float MultiplierAnimMoveTargetDuration1 = 0.2f;
inline constexpr float MultiplierAnimMoveTargetScaleUp = 1.2f;
inline constexpr Easing MultiplierAnimMoveTargetEase1 = DefaultCurve;
inline constexpr float MultiplierAnimMoveTargetHoldDuration = 0.1f;
inline constexpr float MultiplierAnimMoveTargetPathDuration = 0.3f;
inline constexpr float MultiplierAnimMoveTargetScaleMin = 0.2f;
inline constexpr Easing MultiplierAnimMoveTargetEase2 = CustomCurve4;
// With its 0.05 s duration the fade ends at 0.6 s, together with the path. A longer path or hold
// needs a later fade, or the target vanishes on the way.
inline constexpr float MultiplierAnimMoveTargetFadeDelay = 0.55f;
inline constexpr float MultiplierAnimMoveTargetFadeDuration = 0.05f;
inline constexpr Easing MultiplierAnimMoveTargetFadeEase = DefaultCurve;

// ---- The collect screen's buttons and the boost ----
inline constexpr float ButtonContentShowDuration = 0.25f;
inline constexpr Easing ButtonContentShowEase = DefaultCurve;
inline constexpr Easing ButtonContentHideEase = DefaultCurve;
inline constexpr float RewardedStrategyShowDelay = 1.2f;
inline constexpr float RewardedStrategyShineOffset = 0.95f;
// Separate from the delay between bounces, though equal to it, so the first wait can be tuned
// alone.
inline constexpr float RewardedRandomBounceInitialDelay = 0.2f;
inline constexpr float RewardedRandomBounceBetweenDelay = 0.2f;

}  // namespace AnimationConstants

}  // namespace vellicor::ui::cards
