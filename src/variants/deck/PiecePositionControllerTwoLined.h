#pragma once

#include "game/deck/PiecePositionControllerDefault.h"

namespace vellicor::variants {

// Two rows, whose lengths differ by one piece at most. The deck's order is the top row followed by the bottom row.
class PiecePositionControllerTwoLined : public game::PiecePositionControllerDefault {
public:
    using PiecePositionControllerDefault::PiecePositionControllerDefault;

    void Init(game::DeckOrder pieces) override;
    void Reorder(game::DeckOrder newOrder) override;
    int GetItemIndexByPosition(Vec2 localPosition) override;
    void OnPieceMatched() override;

protected:
    void OnPieceLeftDeck() override { Equalize(); }
    float GetStartDelayForIndex(int index) override;
    float GetDeckHeight() override { return PiecePositionControllerDefault::GetDeckHeight() / 2; }
    std::vector<Vec2> ComputePiecePositions() override;
    float GetContentLongSideSize() override;
    Vec2 GetItemPositionByIndex(int index) override;
    int InsertInternal(const game::TakenDraggablePiece& taken) override;
    int RemoveInternal(game::DraggablePiece& piece) override;
    void AnimateMoveInternal(const game::PieceMoveAnimationParams& params) override;

private:
    int BottomCount() const { return PieceCount() - _topCount; }
    int RowBoundary() const;                  // the cells of the top row, its gaps included
    Vec2 CellCenter(int cell, float height);  // `height` above the middle line, or as far below it
    void Equalize();
    void MovePiece(game::DraggablePiece& piece, Vec2 position, Vec2 scale, const game::PieceMoveAnimationParams& params,
                   float delay);

    int _topCount = 0;
};

}  // namespace vellicor::variants
