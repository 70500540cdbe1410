/*
 * Fits the particle systems of an effect to one piece: their layer, their sorting around the
 * piece, and their counts, sizes and shapes. The first Bind records the authored values and later
 * ones calculate from that record, so scaling does not add up when an instance is reused.
 */
#include "variants/animations/screen/GsAnimationsPieceEffect.h"

#include <algorithm>
#include <cmath>

#include "core/extensions/StableSort.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::variants {

Vec2 GsAnimationsPieceScale::Of(const SpriteRenderer& renderer) {
    // Without a sprite the reference size is used, which makes both ratios 1.
    return renderer.GetSprite() ? renderer.GetSprite()->Bounds().Size() : Vec2{ReferenceSide, ReferenceSide};
}

void GsAnimationsPieceEffect::RememberAuthoredValues() {
    core::StableSortBy(_inFront, [](const Ref<Particles>& system) { return system->SortingOrder(); });
    // Sorted from the nearest to the farthest, because Bind hands out falling orders. For a piece
    // at 10 with a gap of 2 these get 8, 7 and so on, while those in front get 12, 13.
    core::StableSortBy(_behind, [](const Ref<Particles>& system) { return -system->SortingOrder(); });
    for (const Ref<Particles>& system : _scaledByCount) {
        for (const ParticleBurst& burst : system->Bursts) _authoredCounts.push_back(burst.Count.Highest());
    }
    for (const Ref<Particles>& system : _scaledBySize) _authoredSizes.push_back(system->StartSize);
}

void GsAnimationsPieceEffect::Bind(Vec2 pieceSize, int layer, int pieceOrder, int orderGap) {
    constexpr float FewestParticles = 5;
    if (!std::exchange(_isRemembered, true)) RememberAuthoredValues();
    GetNode()->SetLayer(layer, true);

    int above = pieceOrder + orderGap, below = pieceOrder - orderGap;
    for (const Ref<Particles>& system : _inFront) system->SetSortingOrder(above++);
    for (const Ref<Particles>& system : _behind) system->SetSortingOrder(below--);

    // Counts are read back in the order in which they were recorded, so neither the systems nor
    // their number of bursts may change after the first Bind.
    auto count = _authoredCounts.begin();
    for (const Ref<Particles>& system : _scaledByCount) {
        // A 450 by 900 piece has half the reference area, so an authored 25 becomes 12.5 and then
        // 12. Results below 5 are raised to 5.
        for (ParticleBurst& burst : system->Bursts) {
            // Halves go to the even number.
            burst.Count =
                std::max(std::nearbyint(*count++ * GsAnimationsPieceScale::AreaRatio(pieceSize)), FewestParticles);
        }
    }
    auto size = _authoredSizes.begin();
    for (const Ref<Particles>& system : _scaledBySize) {
        // A range of sizes becomes a single value, its highest, scaled by the longer side of the
        // piece.
        system->StartSize = (size++)->Highest() * GsAnimationsPieceScale::SideRatio(pieceSize);
    }
    for (const Ref<Particles>& system : _shapedByPiece) system->ShapeScale = {pieceSize.x, pieceSize.y, 1};
}

}  // namespace vellicor::variants
