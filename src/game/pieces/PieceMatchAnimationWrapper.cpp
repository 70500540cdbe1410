/*
 * Chooses the factory that makes the animations of new pieces and remembers the choice.
 * AnimationFactory picks on first use, and adding or removing a factory clears the pick so that
 * the next call chooses again. Pieces that already have their animations keep them.
 */
#include "game/pieces/PieceMatchAnimationWrapper.h"

#include "game/pieces/PieceAnimations.h"

namespace vellicor::game {

std::shared_ptr<IPieceAnimations> DefaultMatchAnimationFactory::CreateNewPieceAnimation(
    DraggablePiece& piece, PieceEvents& pieceEvents, std::shared_ptr<GameMaterials> materials,
    GameWindowViewAbObjects* abObjects, levels::LevelModelData& level) {
    return std::make_shared<PieceAnimations>(piece, pieceEvents, std::move(materials), abObjects);
}

void PieceMatchAnimationWrapper::AddAnimationFactory(int priority, std::shared_ptr<PieceAnimationFactoryBase> factory) {
    if (_factories.Add(priority, std::move(factory))) _selected = nullptr;
}

void PieceMatchAnimationWrapper::RemoveAnimationFactory(int priority) {
    _factories.Remove(priority);
    _selected = nullptr;
}

PieceAnimationFactoryBase& PieceMatchAnimationWrapper::AnimationFactory() {
    if (!_selected) _selected = _factories.Highest();
    // Reached when nothing is registered, before Initialize or after the last removal, so callers
    // get a factory in any case.
    if (!_selected) _selected = std::make_shared<DefaultMatchAnimationFactory>();
    return *_selected;
}

std::shared_ptr<IPieceAnimations> PieceMatchAnimationWrapper::CreateNewPieceAnimation(
    DraggablePiece& piece, PieceEvents& pieceEvents, std::shared_ptr<GameMaterials> materials,
    GameWindowViewAbObjects* abObjects, levels::LevelModelData& level) {
    return AnimationFactory().CreateNewPieceAnimation(piece, pieceEvents, std::move(materials), abObjects, level);
}

}  // namespace vellicor::game
