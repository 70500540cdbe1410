/*
 * Stacks loose pieces by latest touch, giving consecutive sorting orders from the out-of-deck
 * base.
 */
#include "game/pieces/FieldPiecesOrder.h"

#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

void FieldPiecesOrder::BringToFront(DraggablePiece& piece) {
    // Dropping the piece's old entry prevents duplicates; empty references and pieces off the
    // field go too.
    std::erase_if(_pieces, [&](const auto& other) { return !other || other == &piece || !other->IsOverField(); });
    _pieces.push_back(&piece);
    int order = DraggablePiece::PieceOrderOutOfDeck;
    for (const Ref<DraggablePiece>& each : _pieces) each->Renderer()->SetSortingOrder(order++);
}

int FieldPiecesOrder::FrontEffectOrder() const {
    return DraggablePiece::PieceOrderOutOfDeck + static_cast<int>(_pieces.size());
}

}  // namespace vellicor::game
