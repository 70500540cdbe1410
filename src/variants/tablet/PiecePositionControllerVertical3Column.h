#pragma once

#include "engine/ui/ScrollView.h"
#include "game/deck/DeckPieceScale.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/IPieceAnimations.h"
#include "game/pieces/IPieceDragOffset.h"
#include "game/pieces/IPiecePositionController.h"
#include "variants/tablet/ThreeColumnPieceCollection.h"

namespace vellicor::variants {

// Moves the pieces of a deck of three columns. A column closes up when a piece is taken out, and opens again if that
// piece comes back. It holds no gaps open, and the pieces show only inside the deck's mask.
class PiecePositionControllerVertical3Column : public Object, public game::IPiecePositionController {
public:
    PiecePositionControllerVertical3Column(ScrollView& scrollRect, game::PieceMoveAnimationParams moveAnimationParams,
                                           Vec2 directionToPullOut, std::shared_ptr<game::IPieceDragOffset> dragOffset);

    void Init(game::DeckOrder pieces) override;
    void SpawnPieces(game::DeckOrder pieces, game::PieceEvents& pieceEvents, Action onComplete) override;
    void Subscribe() override;
    void Unsubscribe() override;
    void UnInitialize() override { _pieceEvents = nullptr; }

    bool NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, game::DraggablePiece& attachedPiece) override;
    void Remove(game::DraggablePiece& piece) override;
    void AnimateMove() override;  // evens the columns out by one piece
    void OnOrientationChanged() override;
    void UpdateContainerSize() override;
    const game::DraggablePieces& CurrentPieces() override { return _collection.AllPieces(); }
    void Reorder(game::DeckOrder newOrder) override { _collection.Initialize(*newOrder); }

    void OverrideOutOfDeckIndex(int) override {}
    int GetItemIndexByPosition(Vec2) override { return 0; }
    void AnimateEmptySpace() override {}
    void OnEarlyOrientationChanged() override {}
    void OnPieceMatched() override {}
    void AddEmptySpace(const game::DeckEmptySpace&) override {}
    void RemoveEmptySpace(const game::DeckEmptySpace&) override {}
    void OnScroll(Vec2, Vec2) override {}
    void OnManualScroll(Vec2, Vec2) override {}

private:
    struct OutedFromDeckPiece {
        Ref<game::DraggablePiece> Piece;
        ColumnPieceIndex PieceIndex;
    };
    struct Target {
        Ref<game::DraggablePiece> Piece;
        Vec2 Position, Scale;
    };

    bool IsMyPiece(const game::DraggablePiece& piece) const;
    Vec2 ScaleOf(game::DraggablePiece& piece) const;
    std::vector<Target> Targets() const;  // of the pieces that exist, column by column
    void Animate(const game::DraggablePiece* except);
    void OnPieceStartReturnToDeck(game::PieceStartReturnToDeckArgs args);

    const Ref<ScrollView> _scrollRect;
    const game::PieceMoveAnimationParams _moveAnimationParams;
    const Vec2 _directionToPullOut;
    const std::shared_ptr<game::IPieceDragOffset> _dragOffset;
    const std::shared_ptr<game::IDeckPieceScale> _pieceScale;
    Ref<game::PieceEvents> _pieceEvents;
    ThreeColumnPieceCollection _collection;
    game::DraggablePieces _initialPieces;
    std::optional<OutedFromDeckPiece> _outedPiece;
};

}  // namespace vellicor::variants
