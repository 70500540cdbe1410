#pragma once

#include <optional>

#include "game/deck/DeckBase.h"
#include "game/deck/IPieceHover.h"
#include "game/events/PieceEvents.h"

namespace vellicor::variants {

// Opens a gap in the deck under a piece that is held over it; the piece goes there when it is let go. Towards the
// deck's middle line, the piece comes down to the finger.
class DeckPieceHover : public game::IPieceHover {
public:
    explicit DeckPieceHover(game::DeckBase& deck);

    void Subscribe() override;
    void Unsubscribe() override;
    void OnDragOverArea(game::DraggablePiece& piece, Vec2 worldPosition) override;

private:
    void AddEmptySpace(Vec2 worldPosition);
    void RemoveEmptySpace();
    void OnPieceMatched(game::DraggablePiece*) { RemoveEmptySpace(); }
    void OnPieceStartReturnToDeck(game::PieceStartReturnToDeckArgs) { RemoveEmptySpace(); }

    Ref<game::DeckBase> _deck;
    Ref<game::PieceEvents> _pieceEvents;
    std::optional<game::DeckEmptySpace> _addedEmptySpace;
};

}  // namespace vellicor::variants
