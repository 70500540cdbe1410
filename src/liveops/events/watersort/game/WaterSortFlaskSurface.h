#pragma once

#include "engine/Routine.h"
#include "liveops/events/watersort/game/WaterSortEffects.h"

namespace vellicor::watersort {

// The disc that makes liquid look round: on top of it, and wherever one portion lies on another. It ripples while the
// flask is being filled.
class WaterSortFlaskSurface : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlaskSurface;
        fields.template Class<Self, Component>();
        fields("body", &Self::_body);
        fields("sheen", &Self::_sheen);
        fields("splash", &Self::_splash);
        fields("animator", &Self::_animator);
        fields("start", &Self::_startClip);
        fields("idle", &Self::_idleClip);
        fields("end", &Self::_endClip);
    }

    void SetColor(bool isTop, const Color& color, const Color& surfaceColor);
    // Keeps the surface rippling for one more period. A wave that begins on standing liquid also splashes.
    void PlaySurfaceAnimation(bool splashes);
    void StopSurfaceAnimation();
    bool IsRippling() const { return _wave.IsRunning(); }

    void OnDisabled() override { StopSurfaceAnimation(); }

private:
    Routine Wave(bool splashes);

    Ref<Graphic> _body;
    Ref<Graphic> _sheen;                         // optional
    Ref<WaterSortFlaskSplashBehaviour> _splash;  // optional
    Ref<Animator> _animator;
    std::string _startClip, _idleClip, _endClip;

    RoutineHandle _wave;
    bool _animationRequired = false;
};

}  // namespace vellicor::watersort
