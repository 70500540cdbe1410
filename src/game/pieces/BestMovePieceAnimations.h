/*
 * Declares the animations of a piece that can be praised and the factory that makes them. The
 * factory hands its BestMoveWrapper to each animation object, which asks it whether praise is due
 * and gets the particles, the view and the text from it. ShowMatchEffect is where the two ways
 * part; the other overrides end the additional sequence before the base class does its own work.
 */
#pragma once

#include "app/features/OptionalObjectsProvider.h"
#include "game/pieces/PieceAnimations.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"

namespace vellicor::game {

class BestMoveAnimationView;
class BestMoveWrapper;

// A piece that was placed well shines, and a word of praise pops up over the board; any other gets its stars.
class BestMovePieceAnimations : public PieceAnimations {
public:
    BestMovePieceAnimations(game::DraggablePiece& piece, PieceEvents& events,
                            std::shared_ptr<game::GameMaterials> gameMaterials, GameWindowViewAbObjects* abObjects,
                            BestMoveWrapper& bestMoveWrapper);
    ~BestMovePieceAnimations() override;

    void ShowMatchEffect(Action onComplete) override;
    void ForceCompleteAllAnimations() override;
    void Dispose() override;

protected:
    bool IsBestMovePiece();

private:
    // The first stage: reports the praise, snaps the piece and plays the first part of the match,
    // whose end calls ShowBestMoveEffect.
    void ShowBestMoveAnimation(Action onComplete);
    void ShowBestMoveEffect(const Action& onComplete);
    void StartGlowing();
    Ref<Particles> PlaceParticles(app::OptionalObjectType type);  // on the piece; null without a template
    Ref<Particles> PlayBurst(app::OptionalObjectType type, int orderOffset);
    Ref<Particles> PlayRays();
    void ShowPraise(std::vector<Ref<Particles>> particles);

    Ref<BestMoveWrapper> _bestMoveWrapper;
    // The view destroys its own node when it is done, so this has to be tested before use.
    Ref<BestMoveAnimationView> _view;
    // Set only while the glow runs; null during the first part of the match and after the end.
    SequencePointer _bestMoveSequence;
    std::shared_ptr<engine::Material> _bestMoveMaterial;  // the piece's own, made when first needed
};

class BestMoveAnimationFactory : public PieceAnimationFactoryBase {
public:
    explicit BestMoveAnimationFactory(BestMoveWrapper& bestMoveWrapper);
    std::shared_ptr<IPieceAnimations> CreateNewPieceAnimation(DraggablePiece& piece, PieceEvents& pieceEvents,
                                                              std::shared_ptr<GameMaterials> materials,
                                                              GameWindowViewAbObjects* abObjects,
                                                              levels::LevelModelData& level) override;
    // Nothing is prepared ahead: the material copy, the particles and the view are made when a
    // praise is shown.
    void WarmUp() override {}

private:
    Ref<BestMoveWrapper> _bestMoveWrapper;
};

}  // namespace vellicor::game
