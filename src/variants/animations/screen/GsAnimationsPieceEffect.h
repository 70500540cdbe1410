#pragma once

#include <vector>

#include "engine/Node.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::variants {

// Effects are authored for a square piece of the reference side.
struct GsAnimationsPieceScale {
    static constexpr float ReferenceSide = 900;

    static Vec2 Of(const SpriteRenderer& renderer);
    static float AreaRatio(Vec2 size) { return size.x * size.y / (ReferenceSide * ReferenceSide); }
    static float SideRatio(Vec2 size) { return std::max(size.x, size.y) / ReferenceSide; }
};

// The particles around a placed piece, and the material that the piece wears meanwhile.
class GsAnimationsPieceEffect : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GsAnimationsPieceEffect, Component>();
        fields("material", &GsAnimationsPieceEffect::PieceMaterial);
        fields("inFront", &GsAnimationsPieceEffect::_inFront);
        fields("behind", &GsAnimationsPieceEffect::_behind);
        fields("scaledByCount", &GsAnimationsPieceEffect::_scaledByCount);
        fields("scaledBySize", &GsAnimationsPieceEffect::_scaledBySize);
        fields("shapedByPiece", &GsAnimationsPieceEffect::_shapedByPiece);
    }

    std::shared_ptr<Material> PieceMaterial;

    // Fits the effect to a piece. It can be bound again and again, each time from its authored values.
    void Bind(Vec2 pieceSize, int layer, int pieceOrder, int orderGap);

private:
    using Systems = std::vector<Ref<Particles>>;

    void RememberAuthoredValues();

    Systems _inFront, _behind, _scaledByCount, _scaledBySize, _shapedByPiece;
    bool _isRemembered = false;
    std::vector<float> _authoredCounts;  // of all bursts of all systems, in their order
    std::vector<ParticleValue> _authoredSizes;
};

}  // namespace vellicor::variants
