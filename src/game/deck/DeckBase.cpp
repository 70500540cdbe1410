/*
 * Holds what decks share whatever their layout: jumping to a scroll position, and testing which
 * pieces can be seen. A jump asks the concrete deck for the target and moves its content there.
 * The visibility tests bring a piece's corners into the viewport's own coordinates and compare two
 * upright boxes.
 */
#include "game/deck/DeckBase.h"

#include <algorithm>

#include "engine/tween/Tween.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

void DeckBase::Warp(DraggablePiece& piece) {
    WarpToPosition(GetScrollTargetPosition(piece));
}

void DeckBase::WarpToPosition(Vec2 targetAnchoredPosition) {
    // Momentum and running tweens have to end first, or they would carry the content away from the
    // new position.
    StopScrollMomentum();
    Tween::KillAll(ScrollContent());
    ScrollContent()->SetAnchoredPosition(targetAnchoredPosition);
}

bool DeckBase::ContainsWorldPosition(Vec3 worldPosition) {
    return GetRectangle()->ContainsWorld(worldPosition);
}

DraggablePieces DeckBase::CollectPiecesInViewport(Rectangle& viewport, const DraggablePieces& pieces,
                                                  bool fullyVisibleOnly) {
    DraggablePieces found;
    std::ranges::copy_if(pieces, std::back_inserter(found), [&](const Ref<DraggablePiece>& piece) {
        // Pieces that are gone or inactive are left out; the rest keep their order.
        if (!piece || !piece->GetNode()->Active()) return false;
        return fullyVisibleOnly ? IsFullyVisibleInViewport(viewport, *piece)
                                : IsPartiallyVisibleInViewport(viewport, *piece);
    });
    return found;
}

// Edges count as inside.
bool DeckBase::IsPartiallyVisibleInViewport(Rectangle& viewport, DraggablePiece& piece) {
    Area view = viewport.Local(), bounds = GetPieceBoundsInViewport(viewport, piece);
    return bounds.x <= view.MaxX() && bounds.MaxX() >= view.x && bounds.y <= view.MaxY() && bounds.MaxY() >= view.y;
}

bool DeckBase::IsFullyVisibleInViewport(Rectangle& viewport, DraggablePiece& piece) {
    Area view = viewport.Local(), bounds = GetPieceBoundsInViewport(viewport, piece);
    // A piece that exactly fills the viewport still counts as fully visible.
    return bounds.x >= view.x && bounds.MaxX() <= view.MaxX() && bounds.y >= view.y && bounds.MaxY() <= view.MaxY();
}

Area DeckBase::GetPieceBoundsInViewport(Rectangle& viewport, DraggablePiece& piece) {
    Vec2 min, max;
    bool first = true;
    for (Vec3 corner : piece.GetRectangle()->WorldCorners()) {
        Vec2 point = viewport.GetNode()->ToLocal(corner).XY();
        // The first corner starts the box. Starting from zero would stretch it to the viewport's
        // origin.
        min = first ? point : Vec2{std::min(min.x, point.x), std::min(min.y, point.y)};
        max = first ? point : Vec2{std::max(max.x, point.x), std::max(max.y, point.y)};
        first = false;
    }
    return Area::Of(min, max);
}

}  // namespace vellicor::game
