#pragma once

#include "engine/Math.h"
#include "game/modifiers/GameplayModifiers.h"

namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::variants {

// Where pieces may lie loose on the board, those that cover the place of a hinted piece glide out of the way.
class HintTargetClearingModifier : public game::GameplayModifierBase {
public:
    // Returns the nearest centre, of a few candidates, at which the blocker lies in the field and clear of the target.
    // If the field has no such room, it returns the first candidate.
    static Vec2 GetClearedCenter(const Area& target, const Area& blocker, const Area& field);

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnHintUseStarted(game::DraggablePiece* hinted);
};

}  // namespace vellicor::variants
