/*
 * Gathers the durations, delays, offsets, speeds and easing curves of the daily challenge's
 * animations as compile-time values, grouped by screen. Nothing here runs or holds state. A
 * duration and the ease named like it describe the same tween and are best changed together.
 */
#pragma once

#include "ui/cards/AnimationConstants.h"

// The timing of the daily challenge's screens. Times are seconds, offsets are canvas units and speeds are canvas units
// a second. A tween takes any of the eases through SetEase.
namespace vellicor::daily::AnimationConstants {

using ui::cards::Easing;

// Shared by the cup's flare, the star's resize and the popover, so a change here alters all three.
inline constexpr Easing DefaultCurve = ui::Curves::Default;

// ---- The cup ----
inline constexpr float CupShowBackFadeDuration = 0.4f;
inline constexpr Easing CupShowBackFadeEase = Ease::InOutCubic;
inline constexpr float CupShowCupMovingDuration = 0.6f;
inline constexpr Easing CupShowCupMovingEase = Ease::InOutCubic;
inline constexpr float CupShowScreenElementsMovingDuration = 0.6f;
// Counted from the same start as the cup's movement, the elements end at 1.0 second, 0.4 after the
// cup.
inline constexpr float CupShowScreenElementsMovingDelay = 0.4f;
inline constexpr Easing CupShowScreenElementsMovingEase = Ease::InOutCubic;
inline constexpr float CupShowAnimationDuration = 0.4f;
inline constexpr Easing CupShowFlareFadeEase = DefaultCurve;

// ---- The star's flight ----
inline constexpr float StarFlyAnimationDuration = 0.3f;
// InSine gathers speed and the OutCubic of the middle part loses it. One after the other, the two
// take 0.5 seconds.
inline constexpr Easing StarFlyAnimationEase = Ease::InSine;
inline constexpr float StarFlyMiddleAnimationDuration = 0.2f;
inline constexpr Easing StarFlyMiddleAnimationEase = Ease::OutCubic;
inline constexpr float StarFlyBackResizeDuration = 0.6f;
inline constexpr Easing StarFlyBackResizeEase = DefaultCurve;

// ---- The calendar ----
inline constexpr float PopoverShowDuration = 0.3f;
// With the delay, the popover is fully there after 0.9 seconds.
inline constexpr float PopoverShowDelay = 0.6f;
inline constexpr float PopoverPositionOffset = 16;
inline constexpr Easing PopoverShowEase = DefaultCurve;
inline constexpr float DayShowAnimationDuration = 0.8f;
inline constexpr float DayShowAnimationDelay = 0.005f;
inline constexpr Easing DayShowAnimationEase = Ease::InOutCubic;
inline constexpr float DaySelectedDayFadeDuration = 0.2f;
inline constexpr Easing DaySelectedDayFadeEase = Ease::OutQuad;
inline constexpr float CalendarPagesMovingDuration = 0.2f;
// Equal to the duration above but separate from it: changing one leaves the other as it was.
inline constexpr float CalendarPagesMovingTweenDuration = 0.2f;
inline constexpr Easing CalendarPagesMovingTweenEase = Ease::Linear;
inline constexpr float CalendarFlaresForLockedMonths = 0.5f;
inline constexpr float CalendarFlaresForUnlockedMonths = 1;
inline constexpr Easing CalendarFlaresEase = Ease::InOutSine;

// ---- The result screens ----
inline constexpr float WinScreenHideDuration = 0.31f;
inline constexpr Easing WinScreenHideEase = Ease::OutQuad;
// Slightly longer than the hiding that has no pause, 0.37 seconds against 0.31, with the same
// ease.
inline constexpr float WinScreenHidePauseDuration = 0.37f;
inline constexpr Easing WinScreenHidePauseEase = Ease::OutQuad;
inline constexpr float WinScreenShowFadeDuration = 0.6f;
inline constexpr Easing WinScreenShowFadeEase = Ease::OutQuad;
inline constexpr float WinScreenWidgetsFadeDuration = 0.6f;
inline constexpr Easing WinScreenWidgetsFadeEase = Ease::OutQuad;
inline constexpr float WinScreenWidgetsShowDelay = 0.3f;
inline constexpr float WinScreenWidgetsShowOffset = 24;
// At this speed the offset of 24 is covered in 0.24 seconds. A speed makes the time depend on the
// distance, unlike the durations around it.
inline constexpr float WinScreenWidgetsShowSpeed = 100;
inline constexpr Easing WinScreenWidgetsShowEase = Ease::Linear;
// Twenty times the speed of showing: a distance of 375 takes about 0.19 seconds.
inline constexpr float WinScreenWidgetsHideSpeed = 2000;
inline constexpr Easing WinScreenWidgetsHideEase = Ease::Linear;
inline constexpr float WinScreenWidgetsShowPauseDuration = 0.2f;
inline constexpr float WinScreenScrollToWidgetDuration = 0.3f;
inline constexpr Easing WinScreenScrollToWidgetEase = Ease::OutQuad;
inline constexpr float WinScreenIsolatedAnimationsSubscribeDelay = 0.5f;

}  // namespace vellicor::daily::AnimationConstants
