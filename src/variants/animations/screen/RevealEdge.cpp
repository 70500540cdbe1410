/*
 * Makes the noise that roughens the edge of a reveal, and sheds particles along that edge. An
 * emitter works out how many particles a frame owes, then tries random places in the unit square
 * until enough of them lie on the edge, whose shape it computes from the progress and the noise.
 * Accepted places are mapped to the bounds of the picture and emitted from there.
 */
#include "variants/animations/screen/RevealEdge.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/drawing/Texture.h"

namespace vellicor::variants {

// Round bumps at random places, which together look like the rim of a cloud.
RevealNoise::RevealNoise() {
    constexpr int Bumps = 70;
    constexpr float Reach = 0.13f;
    // The fixed seed puts the bumps in the same places each time the noise is built.
    Random random(7);
    std::vector<Vec2> centres(Bumps);
    for (Vec2& centre : centres) centre = {random.Value(), random.Value()};

    std::vector<uint8_t> pixels;
    for (int i = 0; i < Side * Side; ++i) {
        const Vec2 place{(static_cast<float>(i % Side) + 0.5f) / Side, (static_cast<float>(i / Side) + 0.5f) / Side};
        // Starting at the full reach makes every pixel beyond it 0. A bump's centre comes to 0.85,
        // and a pixel half the reach away to 0.85 - 0.85 * 0.25 = 0.6375.
        float nearest = Reach * Reach;
        for (const Vec2& centre : centres) {
            const float x = place.x - centre.x, y = place.y - centre.y;
            nearest = std::min(nearest, x * x + y * y);
        }
        _values.push_back(0.85f - 0.85f * nearest / (Reach * Reach));
        const auto grey = static_cast<uint8_t>(_values.back() * 255);
        pixels.insert(pixels.end(), {grey, grey, grey, 255});
    }
    _texture = Texture::FromPixels(Side, Side, pixels, true);
}

RevealNoise& RevealNoise::Get() {
    return App().Shared<RevealNoise>();
}

// Blends the four nearest pixels, as the shaders do.
float RevealNoise::At(Vec2 place) const {
    // Pixel centres lie at half steps: 0.5 becomes 31.5, midway between pixels 31 and 32. The
    // clamp and the limit of Side - 2 below keep the right and upper neighbours inside the table.
    const auto pixel = [](float share) { return std::clamp(share * Side - 0.5f, 0.0f, Side - 1.0f); };
    const float x = pixel(place.x), y = pixel(place.y);
    const int left = std::min(static_cast<int>(x), Side - 2), bottom = std::min(static_cast<int>(y), Side - 2);
    const auto inRow = [&](int row) {
        return Lerp(_values[row * Side + left], _values[row * Side + left + 1], x - static_cast<float>(left));
    };
    return Lerp(inRow(bottom), inRow(bottom + 1), y - static_cast<float>(bottom));
}

// With 60 per second and a frame of 0.025 s, 1.5 are due: one is returned and 0.5 carried, so the
// next such frame returns two.
int TakeDueParticles(float& carry, float perSecond, float deltaTime) {
    carry += perSecond * deltaTime;
    const float due = std::floor(carry);
    carry -= due;
    return static_cast<int>(due);
}

Vec2 RandomUnitPlace() {
    Random& random = App().GetRandom();
    return {random.Value(), random.Value()};
}

bool RevealEdgeEmitter::IsOnEdge(Vec2 place, float progress) const {
    const float start = -0.02f - _edge.NoiseStrength / 2;
    const float reached = Lerp(start, _edge.GlowWidth + _edge.NoiseStrength / 2 + 1, progress);
    // The factor 1.414 makes the way 0 in the middle and about 1 in a corner. With a noise
    // strength of 0.2 and a glow width of 0.05, the front at progress 0.5 stands at 0.515, and
    // ways within 0.08 of it count as on the edge.
    const float way =
        1.414f * Distance(place, Vec2{0.5f, 0.5f}) + (RevealNoise::Get().At(place) - 0.5f) * _edge.NoiseStrength;
    return std::abs(reached - way) <= std::max(_edge.GlowWidth + 0.03f, 0.06f);
}

void RevealEdgeEmitter::Advance(float progress, float deltaTime) {
    constexpr int AttemptsPerParticle = 50;
    if (progress <= 0 || progress >= 1 || !_particles || !_edge.Space) return;
    int due = TakeDueParticles(_spawnCarry, _particlesPerSecond, deltaTime);
    // The limit bounds the work when the edge covers little of the square: two due particles get
    // at most 100 tries, and those that find no place are dropped.
    for (int attempts = due * AttemptsPerParticle; attempts > 0 && due > 0; --attempts) {
        const Vec2 place = RandomUnitPlace();
        if (!IsOnEdge(place, progress)) continue;
        const Vec2 local = _edge.Bounds.Min() + _edge.Bounds.Size() * place;
        const Vec3 world = _edge.Space->ToWorld({local.x, local.y, 0});
        _particles->Emit({.Position = _particles->InWorldSpace ? world : _particles->GetNode()->ToLocal(world)});
        --due;
    }
}

void RevealEdgeEmitter::Dispose() {
    // Emptying the field first makes a second Dispose, or a later Advance, do nothing.
    const Ref<Particles> particles = std::exchange(_particles, nullptr);
    if (!particles) return;
    particles->End = ParticlesEnd::Destroy;
    particles->Stop();
}

}  // namespace vellicor::variants
