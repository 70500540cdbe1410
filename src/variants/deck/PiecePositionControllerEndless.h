#pragma once

#include "game/deck/PiecePositionControllerDefault.h"

namespace vellicor::variants {

// A row without ends. When it is scrolled past one, the content jumps back by a cell and the piece of the other end
// comes round, so that nothing seems to jump.
class PiecePositionControllerEndless : public game::PiecePositionControllerDefault {
public:
    using PiecePositionControllerDefault::PiecePositionControllerDefault;

    void OnEarlyOrientationChanged() override { _ending = true; }
    void OnScroll(Vec2 deltaMove, Vec2 viewportCenterLocal) override;
    void OnManualScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) override;

protected:
    int RemoveInternal(game::DraggablePiece& piece) override;

private:
    bool Wraps();  // a row that is hardly longer than the viewport doesn't
    bool MayJump() const;
    float HalfViewport() const { return ScrollRect->Viewport()->Size().x / 2; }
    float ContentX() const { return ScrollRect->Content()->GetNode()->Position().x; }
    void Rotate(int cells);  // 1 brings the first piece to the end, -1 the last one to the front
    void WrapAround(int cells);
    void PlaceInCell(game::DraggablePiece& piece, Vec2 center, Vec2 scale);

    bool _ending = false;  // the row keeps its ends until a finger scrolls it again
};

}  // namespace vellicor::variants
