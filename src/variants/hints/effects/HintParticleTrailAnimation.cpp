/*
 * Flies a particle node along three joined stretches: a curved approach, two circles around a
 * centre and a straight exit. CreateAtHintButton places the node, and Play then works out the
 * whole path in advance and runs it as one sequence, kept in _flight so that Kill can end it. The
 * stretches share the entry point and its tangent, so the path has no corner where one hands over
 * to the next.
 */
#include "variants/hints/effects/HintParticleTrailAnimation.h"

#include <numbers>

#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Particles.h"
#include "game/window/GameWindowNavBarsController.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

namespace {
namespace trail {

constexpr float OrbitRadius = 1.2f, LoopSeconds = 0.9f;  // lengths are in the world
constexpr int OrbitLoops = 2;
constexpr float Speed = 2 * std::numbers::pi_v<float> * OrbitRadius / LoopSeconds;
constexpr float FlyOutDistance = 15, ExtraFlyOutSeconds = 1.5f;
constexpr float AngleJitter = 20;
constexpr float TangentBend = 0.5f;
constexpr int LengthSegments = 16;

Vec3 UnitAt(float degrees) {
    return Quat::AroundZ(degrees) * Vec3{1, 0};
}

struct Bezier {
    Vec3 From, Control, To;

    Vec3 At(float t) const { return Lerp(Lerp(From, Control, t), Lerp(Control, To, t), t); }
    float Length() const {
        float length = 0;
        // The index is a float so that the divisions keep their fraction. Straight chords make a
        // bent curve slightly too short, which is enough for a duration.
        for (float i = 0; i < LengthSegments; ++i)
            length += Distance(At(i / LengthSegments), At((i + 1) / LengthSegments));
        return length;
    }
};

}  // namespace trail
}  // namespace

HintParticleTrailAnimation* HintParticleTrailAnimation::CreateAtHintButton(const Template* particle,
                                                                           game::IGameWindowView& view) {
    const Rectangle* button = view.NavBars()->HintButtonPosition();
    if (!particle || !button) return nullptr;
    return particle->InstantiateAt(button->WorldBounds().Center())->GetOrAdd<HintParticleTrailAnimation>();
}

void HintParticleTrailAnimation::Play(Vec3 orbitCenter, Action onComplete, Action onOrbitComplete) {
    using namespace trail;
    Kill();
    for (Particles* particles : GetNode()->GetAllInChildren<Particles>()) particles->Play(false);

    Random& random = App().GetRandom();
    // The entry lies above or below the centre: 90 becomes 70 to 110 degrees, 270 becomes 250 to
    // 290.
    const float side = random.Value() < 0.5f ? 90 : 270;
    const float startAngle = side + random.Range(-AngleJitter, AngleJitter);
    const Vec3 spawn = GetNode()->WorldPosition(), entry = orbitCenter + UnitAt(startAngle) * OrbitRadius;
    const Vec3 tangent = UnitAt(startAngle + 90);
    // The control point lies behind the entry on its tangent, so the curve arrives in the
    // direction of the circling.
    const Bezier approach{spawn, entry - tangent * (TangentBend * Distance(spawn, entry)), entry};
    // 15 units at about 8.4 a second take 1.8 seconds. With the extra 1.5 the exit covers about
    // 27.6 units.
    const float flyOutSeconds = FlyOutDistance / Speed + ExtraFlyOutSeconds;

    auto approachAt = [this, approach](float t) { GetNode()->SetWorldPosition(approach.At(t)); };
    auto orbitAt = [this, orbitCenter](float angle) {
        GetNode()->SetWorldPosition(orbitCenter + UnitAt(angle) * OrbitRadius);
    };
    _flight =
        Sequence::Make()
            ->Append(Tween::Value(0, 1, approach.Length() / Speed, approachAt)->SetEase(Ease::InSine))
            ->Append(Tween::Value(startAngle, startAngle + 360 * OrbitLoops, LoopSeconds * OrbitLoops, orbitAt)
                         ->SetEase(Ease::Linear))
            ->AppendCallback([onOrbitComplete = std::move(onOrbitComplete)] { Call(onOrbitComplete); })
            ->Append(Tween::MoveTo(this, entry + tangent * (Speed * flyOutSeconds), flyOutSeconds, Tween::Space::World)
                         ->SetEase(Ease::Linear))
            ->SetLink(this)
            ->OnComplete([node = Ref(GetNode()), onComplete = std::move(onComplete)] {
                // The callback runs while the node still exists. It may destroy the node itself,
                // hence the check.
                Call(onComplete);
                if (node) node->Destroy();
            });
}

}  // namespace vellicor::variants
