#pragma once

#include <vector>

#include "engine/Node.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::variants {

// Particles that are born in a band behind the front of the cloud wave. Distances are fractions of the picture.
struct EmitterSettings {
    static void Describe(auto& fields) {
        fields.template Class<EmitterSettings>();
        fields("particles", &EmitterSettings::System);
        fields("particlesPerSecond", &EmitterSettings::ParticlesPerSecond);
        fields("waveOffset", &EmitterSettings::WaveOffset);
        fields("spawnBandWidth", &EmitterSettings::SpawnBandWidth);
        fields("moveWithWaveSpeed", &EmitterSettings::MoveWithWaveSpeed);
    }

    Ref<Particles> System;
    float ParticlesPerSecond = 100, WaveOffset = 0, SpawnBandWidth = 0.2f, MoveWithWaveSpeed = 0;
    float SpawnCarry = 0;
};

// Covers the picture of a level that opens, until its shader has wiped it away.
class LevelOpenOverlayView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelOpenOverlayView, Component>();
        fields("surface", &LevelOpenOverlayView::Surface);
        fields("renderer", &LevelOpenOverlayView::Renderer);
        fields("emitters", &LevelOpenOverlayView::Emitters);
    }

    Ref<Node> Surface;
    Ref<SpriteRenderer> Renderer;
    std::vector<EmitterSettings> Emitters;

    void SetProgress(float progress);  // the emitters, if there are any, follow the front
};

}  // namespace vellicor::variants
