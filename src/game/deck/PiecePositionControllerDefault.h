#pragma once

#include <optional>

#include "engine/ui/ScrollView.h"
#include "game/deck/IPieceAdditionalObjectController.h"
#include "game/pieces/IPieceAnimations.h"
#include "game/pieces/IPiecePositionController.h"

namespace vellicor::game {

class IDeckLayoutProvider;
class IDeckPieceScale;
class IDeckScrollCallback;
class IPieceDragOffset;
struct PieceStartReturnToDeckArgs;

// The piece that is out of the deck, and where it comes back to.
struct TakenDraggablePiece {
    Ref<DraggablePiece> Piece;
    int TakeIndex = 0;
    Vec2 TakePosition;  // in the deck's content
};

// One row of cells in a strip that scrolls sideways: pieces close up when one is taken out, and make room when it comes
// back. Variants of the deck override its steps.
class PiecePositionControllerDefault : public Object, public IPiecePositionController {
public:
    using ExtraObjects = std::vector<std::shared_ptr<IPieceAdditionalObjectController>>;

    // `deckScrollCallback` may be null.
    PiecePositionControllerDefault(std::shared_ptr<IDeckLayoutProvider> layoutProvider,
                                   std::shared_ptr<IDeckPieceScale> pieceScale,
                                   std::shared_ptr<IDeckScrollCallback> deckScrollCallback, ScrollView* scrollRect,
                                   ExtraObjects extraObjectControllers, PieceMoveAnimationParams moveAnimationParams,
                                   std::shared_ptr<IPieceDragOffset> pieceDragOffset);

    void Init(DeckOrder pieces) override;
    void SpawnPieces(DeckOrder pieces, PieceEvents& pieceEvents, Action onComplete) override;
    void Subscribe() override;
    void Unsubscribe() override;
    void UnInitialize() override { PieceEvents = nullptr; }
    void Remove(DraggablePiece& piece) override;
    void OverrideOutOfDeckIndex(int index) override;
    int GetItemIndexByPosition(Vec2 localPosition) override;
    void AnimateMove() override;
    void AnimateEmptySpace() override;
    void OnEarlyOrientationChanged() override {}
    void OnOrientationChanged() override;
    void OnPieceMatched() override { AnimateMove(); }
    void AddEmptySpace(const DeckEmptySpace& emptySpace) override;
    void RemoveEmptySpace(const DeckEmptySpace& emptySpace) override;
    void OnScroll(Vec2 deltaMove, Vec2 viewportCenterLocal) override {}
    void OnManualScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) override;
    bool NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& attachedPiece) override;
    void UpdateContainerSize() override;
    const DraggablePieces& CurrentPieces() override;
    void Reorder(DeckOrder newOrder) override;

protected:
    // ---- What variants change ----
    virtual int PieceCount() const { return _currentPieces ? static_cast<int>(_currentPieces->size()) : 0; }
    virtual void ClearOutOfDeckPiece(const TakenDraggablePiece& taken) { OutedFromDeckPiece.reset(); }
    virtual void OnPieceLeftDeck() {}  // the piece that was out stays on the board
    virtual float GetStartDelayForIndex(int index);
    virtual float GetDeckHeight();
    virtual std::vector<Vec2> ComputePiecePositions();
    virtual float GetContentLongSideSize();
    virtual Vec2 GetItemPositionByIndex(int index);
    // Both return the piece's index.
    virtual int InsertInternal(const TakenDraggablePiece& taken);
    virtual int RemoveInternal(DraggablePiece& piece);
    virtual void AnimateMoveInternal(const PieceMoveAnimationParams& params);

    DraggablePieces& Pieces() { return *_currentPieces; }
    bool IsMyPiece(const DraggablePiece& piece) const;
    std::vector<Vec2> ComputePieceDesiredScales();
    void ForceUpdatePiecePositionAndScale();
    float Step();  // from one cell to the next
    Vec2 ToContent(Vec3 worldPosition) const;

    const std::shared_ptr<IDeckLayoutProvider> LayoutProvider;
    const Ref<ScrollView> ScrollRect;
    const PieceMoveAnimationParams MoveAnimationParams;         // when a piece has left the row
    const PieceMoveAnimationParams MoveAnimationParamsDefault;  // when pieces make room
    const ExtraObjects ExtraObjectControllers;
    Ref<game::PieceEvents> PieceEvents;
    DraggablePieces InitialPieces;  // those that belong to this deck
    std::vector<DeckEmptySpace> EmptySpaceIndexes;
    std::optional<TakenDraggablePiece> OutedFromDeckPiece;

private:
    struct Spawning;

    void OnPieceStartReturnToDeck(PieceStartReturnToDeckArgs args);
    void InsertFromField(DraggablePiece& piece, bool wasOverGameField);
    // From wherever it is into its cell, which is there by now.
    void SendToCell(DraggablePiece& piece, int index, bool wasOverGameField);

    const std::shared_ptr<IDeckPieceScale> _pieceScale;
    const std::shared_ptr<IDeckScrollCallback> _deckScrollCallback;
    const std::shared_ptr<IPieceDragOffset> _pieceDragOffset;
    DeckOrder _currentPieces;  // from left to right
};

}  // namespace vellicor::game
