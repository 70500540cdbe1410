#pragma once

#include "engine/Rectangle.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Sequence.h"

// The small effects of the water sort screen.
namespace vellicor::watersort {

// Returns the seconds that a clip of the animator takes, or 0 if it has no such clip.
float ClipDuration(const Animator& animator, std::string_view clip);

// The liquid that falls from a flask's lip. It hangs from the top of its rectangle, and is hidden between pours.
class WaterSortFlaskStreamBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlaskStreamBehaviour;
        fields.template Class<Self, Component>();
        fields("liquid", &Self::_liquid);
        fields("animator", &Self::_animator);
        fields("start", &Self::_startClip);
        fields("idle", &Self::_idleClip);
        fields("end", &Self::_endClip);
    }

    struct Flow {
        Vec2 Lip;           // in the space of the stream's parent
        Ref<Node> Surface;  // of the receiving flask; the stream follows it as it rises
        int Direction = 1;
        float Duration = 0;
        Color Colour;
    };
    // The sequence lasts for the fall time and the flow's duration.
    std::shared_ptr<Sequence> GetStreamSequence(const Flow& flow);
    // The seconds until the first drop lands.
    float FallTime() const { return ClipDuration(*_animator, _startClip); }

private:
    void Place(const Flow& flow);

    std::vector<Ref<Graphic>> _liquid;
    Ref<Animator> _animator;
    std::string _startClip, _idleClip, _endClip;
};

// The drops that jump from a surface when the stream lands on it.
class WaterSortFlaskSplashBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlaskSplashBehaviour;
        fields.template Class<Self, Component>();
        fields("drops", &Self::_drops);
        fields("animator", &Self::_animator);
        fields("start", &Self::_startClip);
    }

    void SetColor(const Color& color);
    std::shared_ptr<Sequence> GetSplashSequence();

private:
    std::vector<Ref<Graphic>> _drops;
    Ref<Animator> _animator;
    std::string _startClip;
};

// A burst of stars and points of light, over a completed flask and around the watering can.
class WaterSortStarParticleSystemBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortStarParticleSystemBehaviour;
        fields.template Class<Self, Component>();
        fields("particles", &Self::_particles);
        fields("defaultScale", &Self::_defaultScale);
    }

    void SetScale(float multiplier) { GetNode()->SetScale({_defaultScale * multiplier, 1}); }
    float GetDuration() const;  // the longest life of a particle
    void Play();
    void Stop();

private:
    std::vector<Ref<Particles>> _particles;
    Vec2 _defaultScale{1, 1};
};

}  // namespace vellicor::watersort
