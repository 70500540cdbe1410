#pragma once

#include <vector>

#include "engine/Object.h"

namespace vellicor::game {

class DraggablePiece;

enum class DraggablePieceState {
    InDeck = 0,
    Dragged = 1,
    ReturningToDeck = 2,
    PlacedNotApplied = 3,
    Applied = 4,
    FreeOnField = 5  // left on the board, away from its place
};

using DraggablePieces = std::vector<Ref<DraggablePiece>>;

}  // namespace vellicor::game
