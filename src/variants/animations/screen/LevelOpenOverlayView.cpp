/*
 * Advances the cloud wipe of the overlay and scatters particles along its edge. SetProgress hands
 * the progress to the shader, then works out the same front on the CPU, from the material's own
 * values, to find where particles may be born. Both calculations have to agree, or the particles
 * drift away from the visible edge.
 */
#include "variants/animations/screen/LevelOpenOverlayView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "variants/animations/screen/RevealEdge.h"

namespace vellicor::variants {

namespace {

// The front of the cloud wave at one moment, computed as its shader does.
struct CloudFront {
    CloudFront(const Material& material, float progress)
        : Curvature(Clamp01(material.GetFloat("_Curvature"))),
          NoiseStrength(material.GetFloat("_NoiseStrength")),
          RimWidth(material.GetFloat("_CloudRimWidth")) {
        const float angle = material.GetFloat("_Angle") * std::numbers::pi_v<float> / 180;
        Direction = {std::cos(angle), std::sin(angle)};
        const float margin = NoiseStrength / 2 + std::max(material.GetFloat("_Softness") / 2, 0.0001f);
        // The margins let the front start wholly outside the picture and end wholly past it. With
        // noise 0.2, softness 0.1, rim 0.05 and overlap 0 the margin is 0.15, and the front runs
        // from -0.2 to 1.15. Progress outside 0 to 1 holds it at the nearer end.
        Position = Lerp(-margin - RimWidth, material.GetFloat("_CloudOverlap") + margin + 1, Clamp01(progress));
    }

    // Returns how far the front is beyond a place of the unit square; below 0 it has not come there yet.
    float Passed(Vec2 place) const {
        constexpr float ArcCenterOffset = 0.9f, ArcRadius = 0.4f;
        const Vec2 middle{0.5f, 0.5f}, offset = place - middle;
        const float straight = offset.x * Direction.x + offset.y * Direction.y + 0.5f;
        // At angle 0 the arc's center is (-0.4, 0.5). Along the middle line the arc then gives 0
        // at the left edge and 1 at the right, just as the straight front does, so Curvature
        // blends between equal ranges.
        const float arc = Distance(place, middle - Direction * ArcCenterOffset) - ArcRadius;
        return Position - Lerp(straight, arc, Curvature) - (RevealNoise::Get().At(place) - 0.5f) * NoiseStrength;
    }

    float Curvature, NoiseStrength, RimWidth, Position;
    Vec2 Direction;
};

// Particles are faint in the first and the last fifth of their band.
float OpacityInBand(float share) {
    const auto smooth = [](float x) { return x * x * (3 - 2 * x); };
    // A share of 0.1 is halfway through the fade-in and gives 0.5; from 0.2 to 0.8 the result is
    // 1.
    return smooth(Clamp01(share / 0.2f)) * smooth(Clamp01((1 - share) / 0.2f));
}

void EmitBehindFront(EmitterSettings& emitter, const CloudFront& front, const SpriteRenderer& surface) {
    constexpr int AttemptsPerParticle = 10;
    int due = TakeDueParticles(emitter.SpawnCarry, emitter.ParticlesPerSecond, App().GetClock().DeltaTime());
    Transform3 toParticles = surface.GetNode()->World();
    // Emit takes positions in the system's own space unless the system simulates in world space,
    // so only then is the world transform enough.
    if (!emitter.System->InWorldSpace) toParticles = emitter.System->GetNode()->World().Inverse() * toParticles;
    const Vec3 velocity = toParticles.Direction({front.Direction.x, front.Direction.y, 0}) * emitter.MoveWithWaveSpeed;
    const Area bounds = surface.LocalBounds();

    // Places are drawn at random until enough fall into the band. The limit, 50 draws for 5
    // particles, ends the loop while the band lies outside the picture; particles not placed by
    // then are dropped.
    for (int attempts = due * AttemptsPerParticle; attempts > 0 && due > 0; --attempts) {
        const Vec2 place = RandomUnitPlace();
        const float inBand = front.Passed(place) - (emitter.WaveOffset - front.RimWidth);
        if (inBand < 0 || inBand > emitter.SpawnBandWidth) continue;
        // A band of zero width would otherwise divide by zero.
        const float share = emitter.SpawnBandWidth > 0 ? inBand / emitter.SpawnBandWidth : 0;
        const Vec2 local = bounds.Min() + bounds.Size() * place;
        emitter.System->Emit(
            {toParticles.Point({local.x, local.y, 0}), velocity, White.WithAlpha(OpacityInBand(share))});
        --due;
    }
}

}  // namespace

void LevelOpenOverlayView::SetProgress(float progress) {
    Material& material = *Renderer->OwnMaterial();
    material.SetFloat("_Progress", progress);
    for (EmitterSettings& emitter : Emitters) EmitBehindFront(emitter, CloudFront(material, progress), *Renderer);
}

}  // namespace vellicor::variants
