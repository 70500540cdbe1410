#pragma once

#include "game/effects/LevelAnimations.h"

namespace vellicor::game {

// The background comes up out of the dark, and with it what was placed earlier.
class LevelStartFieldAnimationDefault : public Object, public ILevelStartFieldAnimation {
public:
    void ShowBackground(BackAnimationFX& background) override;
    void ShowPlacedPiece(IOriginalPieceInfoProvider& piece) override;
    void ShowCompletedGroup(PieceGroup& group) override;
    void ShowLinesOnLevelStart(LineAnimationFX&, PieceGroup&) override {}  // they come with their group
};

}  // namespace vellicor::game
