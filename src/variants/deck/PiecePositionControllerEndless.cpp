#include "variants/deck/PiecePositionControllerEndless.h"

#include <algorithm>

#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

using game::DraggablePiece;

bool PiecePositionControllerEndless::Wraps() {
    return PieceCount() > static_cast<int>(2 * HalfViewport() / Step()) + 1;
}

// The content of a locked deck can't be shifted.
bool PiecePositionControllerEndless::MayJump() const {
    return !_ending && ScrollRect->Horizontal();
}

void PiecePositionControllerEndless::OnScroll(Vec2, Vec2 viewportCenterLocal) {
    constexpr float Rounding = 0.01f;  // a row that rests at an end is not past it
    if (!Wraps() || !MayJump()) return;
    if (HalfViewport() + ContentX() > Rounding) {
        WrapAround(-1);
    } else if (viewportCenterLocal.x + HalfViewport() > ScrollRect->Content()->Size().x + Rounding) {
        WrapAround(1);
    }
}

void PiecePositionControllerEndless::OnManualScroll(Vec2 pointerDeltaMove, Vec2 pointerViewportPosition) {
    PiecePositionControllerDefault::OnManualScroll(pointerDeltaMove, pointerViewportPosition);
    _ending = false;
}

void PiecePositionControllerEndless::Rotate(int cells) {
    ScrollRect->ShiftContent({Step() * static_cast<float>(cells), 0});
    std::ranges::rotate(Pieces(), cells > 0 ? Pieces().begin() + 1 : Pieces().end() - 1);
}

void PiecePositionControllerEndless::PlaceInCell(DraggablePiece& piece, Vec2 center, Vec2 scale) {
    Vec3 position = piece.GetNode()->Position();
    position.x = piece.TransformPointToPivot(center, scale).x;
    piece.GetNode()->SetPosition(position);
    for (const auto& extra : ExtraObjectControllers) extra->UpdateSpecificObjectPosition(piece, center);
}

void PiecePositionControllerEndless::WrapAround(int cells) {
    Rotate(cells);
    const std::vector<Vec2> positions = ComputePiecePositions(), scales = ComputePieceDesiredScales();
    for (int i = 0; i < PieceCount(); ++i) {
        DraggablePiece* piece = Pieces()[i].Get();
        if (!piece) continue;
        if (piece->State != game::DraggablePieceState::ReturningToDeck) {
            PlaceInCell(*piece, positions[i], scales[i]);
            continue;
        }
        // It stays where it is on the screen, and flies on from there to its new cell.
        Node* node = piece->GetNode();
        node->SetPosition(node->Position() - Vec3{Step() * static_cast<float>(cells), 0, 0});
        for (const auto& extra : ExtraObjectControllers) extra->UpdateSpecificObjectPosition(*piece, positions[i]);
    }
    AnimateEmptySpace();
}

// At the far end, the row would become too short for the viewport. The first piece comes round to fill it.
int PiecePositionControllerEndless::RemoveInternal(DraggablePiece& piece) {
    int index = PiecePositionControllerDefault::RemoveInternal(piece);
    if (!Wraps()) return index;
    if (GetContentLongSideSize() + ContentX() < HalfViewport() && MayJump()) {
        --index;
        Rotate(1);
        const std::vector<Vec2> scales = ComputePieceDesiredScales();
        for (int i = 0; i < PieceCount(); ++i) {
            // The gap stays open, for the pieces behind it to close.
            if (Pieces()[i]) PlaceInCell(*Pieces()[i], GetItemPositionByIndex(i < index ? i : i + 1), scales[i]);
        }
        for (const auto& extra : ExtraObjectControllers) {
            extra->UpdateSpecificObjectPosition(piece, GetItemPositionByIndex(index));
        }
    }
    _ending = true;
    return index;
}

}  // namespace vellicor::variants
