#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Node.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"

namespace vellicor::variants {

// The noise that makes the edge of a reveal ragged. Shaders and emitters read the same pixels, so sparks stay on the edge.
class RevealNoise {
public:
    RevealNoise();
    static RevealNoise& Get();

    float At(Vec2 place) const;  // from 0 to 1; the place is in the unit square
    void ApplyTo(Material& material) const { material.SetTexture("_NoiseTex", _texture); }

private:
    static constexpr int Side = 64;

    std::vector<float> _values;
    std::shared_ptr<Texture> _texture;
};

// Returns how many particles are due in this frame, and keeps the fraction in `carry` for the next.
int TakeDueParticles(float& carry, float perSecond, float deltaTime);
Vec2 RandomUnitPlace();

// Sheds sparks along an edge that spreads from the middle of a picture, as the reveal and dissolve shaders draw it.
class RevealEdgeEmitter {
public:
    struct Edge {
        Area Bounds;
        Ref<Node> Space;  // of the bounds
        float NoiseStrength = 0, GlowWidth = 0;
    };

    RevealEdgeEmitter(Particles& particles, Edge edge, float particlesPerSecond)
        : _particles(&particles), _edge(std::move(edge)), _particlesPerSecond(particlesPerSecond) {}

    void Advance(float progress, float deltaTime);
    void Dispose();  // the living sparks fade, and then the system destroys itself

private:
    bool IsOnEdge(Vec2 place, float progress) const;

    Ref<Particles> _particles;
    Edge _edge;
    float _particlesPerSecond;
    float _spawnCarry = 0;
};

}  // namespace vellicor::variants
