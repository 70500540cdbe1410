#pragma once

#include <memory>

#include "game/pieces/BestMovePieceAnimations.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"
#include "variants/animations/screen/PieceVisuals.h"

namespace vellicor::variants {

// What the animations of all pieces share. A pool is null if its effect is off or missing.
struct GsPieceEffects {
    Ref<GsAnimationsWrapper> Wrapper;
    Ref<game::BestMoveWrapper> BestMove;
    std::shared_ptr<EffectPool> BestMovePool, PiecePlacedPool;
};

// Gives a placed piece the wave, or the glow if it was a best move. Where that one is off, the board's own plays.
class GsAnimationsPieceAnimation : public game::BestMovePieceAnimations {
public:
    GsAnimationsPieceAnimation(game::DraggablePiece& piece, game::PieceEvents& events,
                               std::shared_ptr<game::GameMaterials> materials, game::GameWindowViewAbObjects* abObjects,
                               GsPieceEffects effects);

    void ShowMatchEffect(Action onComplete) override;
    void ForceCompleteAllAnimations() override;
    void Dispose() override;

private:
    std::shared_ptr<GsAnimationsPieceVisual> CreateVisual(bool isBestMove) const;
    void Finish(const Action& onComplete);

    GsPieceEffects _effects;
    std::shared_ptr<GsAnimationsPieceVisual> _visual;
};

class GsAnimationsPieceAnimationFactory : public game::PieceAnimationFactoryBase {
public:
    // Either template may be null.
    GsAnimationsPieceAnimationFactory(game::BestMoveWrapper& bestMove, GsAnimationsWrapper& wrapper,
                                      const std::shared_ptr<Template>& bestMoveEffect,
                                      const std::shared_ptr<Template>& piecePlacedEffect);

    bool Supports(const std::shared_ptr<Template>& bestMoveEffect,
                  const std::shared_ptr<Template>& piecePlacedEffect) const {
        return (!bestMoveEffect || _effects.BestMovePool) && (!piecePlacedEffect || _effects.PiecePlacedPool);
    }
    std::shared_ptr<game::IPieceAnimations> CreateNewPieceAnimation(game::DraggablePiece& piece,
                                                                    game::PieceEvents& pieceEvents,
                                                                    std::shared_ptr<game::GameMaterials> materials,
                                                                    game::GameWindowViewAbObjects* abObjects,
                                                                    levels::LevelModelData& level) override;
    void WarmUp() override;  // empties the pools, whose instances belonged to the last level

private:
    GsPieceEffects _effects;
};

}  // namespace vellicor::variants
