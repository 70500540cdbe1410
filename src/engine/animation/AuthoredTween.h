#pragma once

#include <vector>

#include "engine/TextForms.h"
#include "engine/tween/Tween.h"

namespace vellicor::engine {

// A tween that a template describes for this node. It plays when it is enabled, or only on request.
class AuthoredTween : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AuthoredTween, Component>();
        fields("delay", &AuthoredTween::Delay);
        fields("duration", &AuthoredTween::Duration);
        fields("ease", &AuthoredTween::Easing);
        fields("curve", &AuthoredTween::EaseCurve);
        fields("loops", &AuthoredTween::Loops);
        fields("loopKind", &AuthoredTween::Looping);
        fields("relative", &AuthoredTween::Relative);
        fields("local", &AuthoredTween::Local);
        fields("autoPlay", &AuthoredTween::AutoPlay);
    }

    // Plays from the start with the current settings. The tween ends with its node or through Kill.
    std::shared_ptr<Tween> Play();
    void Kill();
    bool IsPlaying() const { return _tween && _tween->IsPlaying(); }

    void OnEnabled() override;
    void OnDestroyed() override { Kill(); }

    float Delay = 0, Duration = 1;
    Ease Easing = Ease::Unset;
    Curve EaseCurve;  // instead of `Easing`, if it has keys
    int Loops = 1;    // -1 is endless
    LoopKind Looping = LoopKind::Restart;
    bool Relative = false, Local = true, AutoPlay = true;

protected:
    virtual std::shared_ptr<Tween> Make() = 0;
    Tween::Space Space() const { return Local ? Tween::Space::Local : Tween::Space::World; }

private:
    std::shared_ptr<Tween> _tween;
};

// Moves the node along a path.
class PathAnimation : public AuthoredTween {
public:
    static void Describe(auto& fields) {
        fields.template Class<PathAnimation, AuthoredTween>();
        fields("points", &PathAnimation::Points);
        fields("path", &PathAnimation::Kind);
        fields("closed", &PathAnimation::Closed);
        fields("resolution", &PathAnimation::Resolution);
    }

    std::vector<Vec3> Points;
    Tween::PathKind Kind = Tween::PathKind::CatmullRom;
    bool Closed = false;
    int Resolution = 10;

protected:
    std::shared_ptr<Tween> Make() override;
};

// Takes one property of the node, or of what it shows, to a value.
class TweenAnimation : public AuthoredTween {
public:
    enum class Property { Move, Rotate, Scale, Fade, Color };

    static void Describe(auto& fields) {
        fields.template Class<TweenAnimation, AuthoredTween>();
        fields("property", &TweenAnimation::What);
        fields("to", &TweenAnimation::To);
        fields("alpha", &TweenAnimation::Alpha);
        fields("color", &TweenAnimation::Tint);
        fields("fullTurn", &TweenAnimation::FullTurn);
    }

    Property What = Property::Move;
    Vec3 To;
    float Alpha = 0;
    engine::Color Tint;
    bool FullTurn = true;  // angles beyond a whole turn count

protected:
    std::shared_ptr<Tween> Make() override;
};

}  // namespace vellicor::engine
