#pragma once

#include <algorithm>

#include "engine/drawing/Particles.h"

namespace vellicor::game {

// The larger a piece, the more particles burst from it, and from the whole of it.
struct MatchBurst {
    static constexpr int FewestParticles = 3;
    static constexpr float ParticlesPerArea = 0.000004f;
    static constexpr float MostMore = 100;  // a piece as large as the picture gets 16 more

    static int CountFor(Vec2 pieceSize) {
        return FewestParticles + static_cast<int>(std::min(MostMore, pieceSize.x * pieceSize.y * ParticlesPerArea));
    }
    static void FitTo(Particles& particles, Vec2 pieceSize) {
        particles.ShapeScale = {pieceSize.x, pieceSize.y, 1};
        for (ParticleBurst& burst : particles.Bursts) burst.Count = static_cast<float>(CountFor(pieceSize));
    }
};

}  // namespace vellicor::game
