#pragma once

#include <memory>

#include "engine/Math.h"
#include "game/pieces/DeckEmptySpace.h"
#include "game/pieces/DraggablePieces.h"

namespace vellicor::game {

class PieceEvents;

// The order of the pieces in a deck; the deck and its position controller change the same one.
using DeckOrder = std::shared_ptr<DraggablePieces>;

// Where the pieces sit in the deck. Positions are centres of pieces in the space of the deck's content.
class IPiecePositionController {
public:
    virtual ~IPiecePositionController() = default;
    virtual void Init(DeckOrder pieces) = 0;
    // Calls back when the last piece has arrived.
    virtual void SpawnPieces(DeckOrder pieces, PieceEvents& pieceEvents, Action onComplete) = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void UnInitialize() = 0;
    virtual void Remove(DraggablePiece& piece) = 0;  // it is taken out
    virtual void OverrideOutOfDeckIndex(int index) = 0;
    virtual int GetItemIndexByPosition(Vec2 localPosition) = 0;
    virtual void AnimateMove() = 0;
    virtual void AnimateEmptySpace() = 0;
    virtual void OnEarlyOrientationChanged() = 0;
    virtual void OnOrientationChanged() = 0;
    virtual void OnPieceMatched() = 0;
    virtual void AddEmptySpace(const DeckEmptySpace& emptySpace) = 0;
    virtual void RemoveEmptySpace(const DeckEmptySpace& emptySpace) = 0;
    virtual void OnScroll(Vec2 deltaMove, Vec2 viewportCenterLocal) = 0;
    virtual void OnManualScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) = 0;
    // Whether a touch that began on the piece takes it out by now; positions in the world.
    virtual bool NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& attachedPiece) = 0;
    virtual void UpdateContainerSize() = 0;
    virtual const DraggablePieces& CurrentPieces() = 0;
    virtual void Reorder(DeckOrder newOrder) = 0;
};

}  // namespace vellicor::game
