#pragma once

#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

// Drawing order of the loose pieces over the board: the one touched last is on top. All pieces of a level share one.
class FieldPiecesOrder : public Object {
public:
    void BringToFront(DraggablePiece& piece);
    int FrontEffectOrder() const;  // above all of them

private:
    DraggablePieces _pieces;
};

}  // namespace vellicor::game
