/*
 * Colours the disc on the liquid and runs its ripple as one routine: a start clip, idle clips for
 * as long as requests keep coming, then an end clip.
 */
#include "liveops/events/watersort/game/WaterSortFlaskSurface.h"

namespace vellicor::watersort {

void WaterSortFlaskSurface::SetColor(bool isTop, const Color& color, const Color& surfaceColor) {
    _body->SetColor(isTop ? surfaceColor : color);
    if (_sheen) _sheen->SetColor(surfaceColor);
    if (_splash) _splash->SetColor(surfaceColor);
}

void WaterSortFlaskSurface::PlaySurfaceAnimation(bool splashes) {
    if (!IsActive()) return;
    // Set before the wave starts, so a new wave plays at least one idle clip.
    _animationRequired = true;
    if (!IsRippling()) _wave = StartRoutine(Wave(splashes));
}

void WaterSortFlaskSurface::StopSurfaceAnimation() {
    _wave.Stop();
    _animationRequired = false;
    if (_animator) _animator->Reset();
}

Routine WaterSortFlaskSurface::Wave(bool splashes) {
    _animator->Play(_startClip);
    if (splashes && _splash) _splash->GetSplashSequence();
    co_await Wait(ClipDuration(*_animator, _startClip));
    // Each check uses up the request, so several calls during one clip add one period, not
    // several.
    while (std::exchange(_animationRequired, false)) {
        _animator->Play(_idleClip);
        co_await Wait(ClipDuration(*_animator, _idleClip));
    }
    _animator->Play(_endClip);
    co_await Wait(ClipDuration(*_animator, _endClip));
    _animator->Reset();
}

}  // namespace vellicor::watersort
