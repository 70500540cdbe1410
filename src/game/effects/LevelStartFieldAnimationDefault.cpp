/*
 * Starts the standard appearance of a level that is opened: the background plays its reveal, each
 * placed piece appears over three seconds, and a completed group is sent through GroupCompleted.
 */
#include "game/effects/LevelStartFieldAnimationDefault.h"

#include "game/effects/BackAnimationFX.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/pieces/PieceGroup.h"

namespace vellicor::game {

namespace {
constexpr float PlacedPieceSeconds = 3;
}

void LevelStartFieldAnimationDefault::ShowBackground(BackAnimationFX& background) {
    background.PlayReveal();
}

void LevelStartFieldAnimationDefault::ShowPlacedPiece(IOriginalPieceInfoProvider& piece) {
    piece.Appear(PlacedPieceSeconds);
}

void LevelStartFieldAnimationDefault::ShowCompletedGroup(PieceGroup& group) {
    group.GroupCompleted();
}

}  // namespace vellicor::game
