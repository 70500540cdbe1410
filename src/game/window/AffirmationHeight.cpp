/*
 * Works out how far a finished picture must move and shrink to make room below it, and keeps a
 * shadow attached to a moving node. Edges are compared in the local space of the safe area, as the
 * elements may have different parents and scales. The shadow follows its target in the late
 * update.
 */
#include "game/window/AffirmationHeight.h"

#include <algorithm>
#include <cmath>

namespace vellicor::game {

float AffirmationHeight::BottomOf(const Rectangle& element) const {
    return SafeArea->GetNode()->ToLocal(element.WorldCorners()[0]).y;
}

float AffirmationHeight::TopOf(const Rectangle& element) const {
    return SafeArea->GetNode()->ToLocal(element.WorldCorners()[1]).y;
}

float AffirmationHeight::GetHeight() const {
    return std::abs(BottomOf(*_boardElement) - TopOf(*_continueButtonElement));
}

BoardMoveInstruction AffirmationHeight::GetBoardInstructions(float space) const {
    const float needed = space - GetHeight();
    if (needed <= 0) return BoardMoveInstruction::Identity();

    // Example: 100 are needed, the room above is 55 - 25 = 30 and the board is 700 high. The
    // excess of 70 gives a scale of 0.9, which frees 35 below; the move of 65 does the rest. The
    // top sinks by 35 and rises by 65, so it uses exactly the 30.
    const float topRoom = std::abs(TopOf(*SafeArea) - TopOf(*_boardElement)) - ScreenMinOffset;
    const float boardHeight = TopOf(*_boardElement) - BottomOf(*_boardElement);
    const float excess = std::max(needed - topRoom, 0.0f);
    BoardMoveInstruction move;
    move.Scale = (boardHeight - excess) / boardHeight;
    move.FreeFromScale = excess / 2;  // the picture shrinks about its centre
    move.MoveDistanceLocal = needed - move.FreeFromScale;
    move.MoveDistance = move.MoveDistanceLocal * SafeArea->GetNode()->WorldScale().y;
    return move;
}

void GameScreenShadow::BindToObjectWorldSpace(Node* target) {
    _target = target;
    _offset = GetNode()->WorldPosition() - target->WorldPosition();
    _startScale = target->Scale();
}

void GameScreenShadow::OnLateUpdate() {
    if (!_target) return;
    const Vec3 scale = _target->Scale();
    GetNode()->SetWorldPosition(_target->WorldPosition() + _offset);
    // The scale is relative to the one at binding: a target that goes from 2 to 1 gives 0.5.
    GetNode()->SetScale({scale.x / _startScale.x, scale.y / _startScale.y, 1});
}

}  // namespace vellicor::game
