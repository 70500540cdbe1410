#pragma once

#include <memory>
#include <vector>

#include "engine/Event.h"
#include "engine/drawing/ColorGradient.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/ParticleForceField.h"
#include "engine/drawing/ParticleValue.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {

enum class ParticleShape { Point, Circle, Cone, Box, Edge, Sprite };
// Decides which scale applies to the particles: the whole hierarchy's, the node's own, or only the emitter shape's.
enum class ParticleScaling { Hierarchy, Local, Shape };
enum class ParticlesEnd { Stay, Disable, Destroy };

// Emits a number of particles at once, at a given time of every cycle.
struct ParticleBurst {
    float Time = 0;
    ParticleValue Count{30};
    int Cycles = 1;  // 0: until the duration ends
    float Interval = 0.01f;

    static void Describe(auto& fields) {
        fields.template Class<ParticleBurst>();
        fields("time", &ParticleBurst::Time);
        fields("count", &ParticleBurst::Count);
        fields("cycles", &ParticleBurst::Cycles);
        fields("interval", &ParticleBurst::Interval);
    }
};

// A cloud of small sprites that are born, fly and fade. Its settings are plain values that may change at any time.
class Particles : public SortedDrawable {
public:
    static void Describe(auto& fields);

    // ---- The system ----
    float Duration = 5;
    bool Loops = true;
    bool PlaysAtOnce = true;  // when it becomes active
    float StartDelay = 0;
    float Speed = 1;  // of its time
    bool UnscaledTime = false;
    int MaxCount = 1000;
    bool InWorldSpace = false;  // false: the particles move with the node
    ParticleScaling Scaling = ParticleScaling::Local;
    ParticlesEnd End = ParticlesEnd::Stay;

    // ---- What a particle starts with ----
    ParticleValue Lifetime{5}, StartSpeed{5}, StartSize{1}, StartRotation{0};
    ColorGradient StartColor, StartColorTo;  // anywhere between the two, if the second has keys
    bool RandomStartColor = false;           // any place of the gradient, not that of the system's time
    ParticleValue Gravity{0};                // units a second, every second, times 9.81

    // ---- When they are born ----
    ParticleValue RateOverTime{10}, RateOverDistance{0};
    std::vector<ParticleBurst> Bursts;

    // ---- Where ----
    ParticleShape Shape = ParticleShape::Circle;
    float ShapeRadius = 1, ShapeThickness = 1;  // 0: only from the rim
    float ShapeAngle = 25;                      // of a cone
    float ShapeArc = 360;                       // of a circle, in degrees
    Vec3 ShapePosition, ShapeRotation, ShapeScale{1, 1, 1};
    std::shared_ptr<Sprite> ShapeSprite;  // born where it isn't clear

    // ---- What happens in their life ----
    ParticleValue VelocityX{0}, VelocityY{0}, Radial{0}, Orbital{0};
    ParticleValue ForceX{0}, ForceY{0};
    float Drag = 0;  // share of the speed that is lost in a second
    ParticleValue SizeOverLife{1}, SpinOverLife{0};
    ColorGradient ColorOverLife;
    ParticleValue NoiseStrength{0};
    float NoiseFrequency = 0.5f, NoiseScroll = 0;
    std::vector<Ref<ParticleForceField>> ForceFields;

    // ---- How they look ----
    std::vector<std::shared_ptr<Sprite>> Sprites;  // one each; without any a soft dot
    bool PlaysSprites = false;                     // each shows them in turn, over its life
    float Stretch = 0;                             // along the flight, a second of it
    bool FacesFlight = false;
    float MaxViewSize = 0;  // largest size as a fraction of the camera's view; 0: any

    void Play(bool withChildren = true);
    void Pause(bool withChildren = true);
    void Stop(bool withChildren = true);  // existing particles live on
    void StopAndClear(bool withChildren = true);
    void Clear(bool withChildren = true);
    bool IsPlaying() const { return _state == State::Playing; }
    bool IsPaused() const { return _state == State::Paused; }
    bool IsStopped() const { return _state == State::Stopped; }
    bool IsAlive(bool withChildren = true) const;  // true while it emits or has living particles

    float PlaybackTime() const { return _time; }
    void SetPlaybackTime(float seconds) { _time = seconds; }
    int Count() const;
    bool IsInWorldSpace() const override { return true; }  // whatever the particles live in

    // Emits particles by hand, even while the system is stopped.
    struct Birth {
        Vec3 Position;  // in the space that the particles live in
        Vec3 Velocity;
        Color Colour;
        float Size = 0, Life = 0;  // 0: as set
    };
    void Emit(int count);
    void Emit(const Birth& birth);

    Event<> Ended;  // raised when it has stopped and the last particle is gone

    Particles();
    ~Particles() override;
    void OnUpdate() override;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;
    const std::shared_ptr<Material>& DefaultMaterial() const override;

private:
    struct Living;
    enum class State { Stopped, Playing, Paused };

    template <class Call>
    void Each(bool withChildren, Call call);
    Transform3 Space() const;
    Transform3 EmitterSpace() const;
    void PlaceBirth(Vec2& place, Vec2& direction);
    void EmitDue(float from, float to);
    void ApplyForceFields(float seconds);
    void Step(float seconds);

    State _state = State::Stopped;
    float _time = 0;
    std::unique_ptr<Living> _living;
};

void Particles::Describe(auto& fields) {
    fields.template Class<Particles, SortedDrawable>();
    fields("duration", &Particles::Duration);
    fields("loops", &Particles::Loops);
    fields("playsAtOnce", &Particles::PlaysAtOnce);
    fields("startDelay", &Particles::StartDelay);
    fields("speed", &Particles::Speed);
    fields("unscaledTime", &Particles::UnscaledTime);
    fields("maxCount", &Particles::MaxCount);
    fields("inWorldSpace", &Particles::InWorldSpace);
    fields("scaling", &Particles::Scaling);
    fields("end", &Particles::End);
    fields("lifetime", &Particles::Lifetime);
    fields("startSpeed", &Particles::StartSpeed);
    fields("startSize", &Particles::StartSize);
    fields("startRotation", &Particles::StartRotation);
    fields("startColor", &Particles::StartColor);
    fields("startColorTo", &Particles::StartColorTo);
    fields("randomStartColor", &Particles::RandomStartColor);
    fields("gravity", &Particles::Gravity);
    fields("rateOverTime", &Particles::RateOverTime);
    fields("rateOverDistance", &Particles::RateOverDistance);
    fields("bursts", &Particles::Bursts);
    fields("shape", &Particles::Shape);
    fields("shapeRadius", &Particles::ShapeRadius);
    fields("shapeThickness", &Particles::ShapeThickness);
    fields("shapeAngle", &Particles::ShapeAngle);
    fields("shapeArc", &Particles::ShapeArc);
    fields("shapePosition", &Particles::ShapePosition);
    fields("shapeRotation", &Particles::ShapeRotation);
    fields("shapeScale", &Particles::ShapeScale);
    fields("shapeSprite", &Particles::ShapeSprite);
    fields("velocityX", &Particles::VelocityX);
    fields("velocityY", &Particles::VelocityY);
    fields("radial", &Particles::Radial);
    fields("orbital", &Particles::Orbital);
    fields("forceX", &Particles::ForceX);
    fields("forceY", &Particles::ForceY);
    fields("drag", &Particles::Drag);
    fields("sizeOverLife", &Particles::SizeOverLife);
    fields("spinOverLife", &Particles::SpinOverLife);
    fields("colorOverLife", &Particles::ColorOverLife);
    fields("noiseStrength", &Particles::NoiseStrength);
    fields("noiseFrequency", &Particles::NoiseFrequency);
    fields("noiseScroll", &Particles::NoiseScroll);
    fields("forceFields", &Particles::ForceFields);
    fields("sprites", &Particles::Sprites);
    fields("playsSprites", &Particles::PlaysSprites);
    fields("stretch", &Particles::Stretch);
    fields("facesFlight", &Particles::FacesFlight);
    fields("maxViewSize", &Particles::MaxViewSize);
}

}  // namespace vellicor::engine
