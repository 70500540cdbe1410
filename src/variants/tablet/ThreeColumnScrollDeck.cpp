/*
 * Clips a deck of pieces to a scroll viewport and works out how far its content has to scroll. The
 * mask is made when the first level is shown and laid over the viewport again at each level and
 * orientation change, before the base deck does its part. The two queries for a scroll target
 * differ in the depth they hand to ScrollPositionAtDepth.
 */
#include "variants/tablet/ThreeColumnScrollDeck.h"

#include <algorithm>

#include "engine/Random.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/tween/Tween.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/PieceDragOffset.h"
#include "variants/tablet/PiecePositionControllerVertical3Column.h"

namespace vellicor::variants {

using game::DraggablePiece, game::DraggablePieceState;

void ScrollMask::Apply(const Rectangle& target) {
    const Area area = target.WorldBounds();
    GetNode()->SetWorldPosition(area.Center());
    const SpriteMask* mask = Get<SpriteMask>();
    // The scale is the ratio of the two sizes: a sprite 2 by 2 over an area 6 by 9 gets 3 by 4.5.
    // Without a sprite there is nothing to divide by.
    if (mask && mask->GetSprite()) GetNode()->SetScale({area.Size() / mask->GetSprite()->Bounds().Size(), 1});
}

std::shared_ptr<game::IPiecePositionController> ThreeColumnScrollDeck::CreatePositionController() {
    constexpr Vec2 TowardsBoard{-1, 0};
    return std::make_shared<PiecePositionControllerVertical3Column>(
        ScrollRect(), game::PieceMoveAnimationParams::Default(), TowardsBoard,
        std::make_shared<game::PieceDragOffsetSide>(TowardsBoard));
}

void ThreeColumnScrollDeck::OnLevelShown(Action onDraggablePiecesSpawned) {
    if (!_scrollMask) _scrollMask = _scrollMaskTemplate->Instantiate<ScrollMask>();
    _scrollMask->Apply(*ScrollRect().Viewport());
    StandardDeck::OnLevelShown(std::move(onDraggablePiecesSpawned));
}

void ThreeColumnScrollDeck::OnOrientationChanged() {
    if (_scrollMask) _scrollMask->Apply(*ScrollRect().Viewport());
    StandardDeck::OnOrientationChanged();
}

void ThreeColumnScrollDeck::Hide() {
    if (_scrollMask) _scrollMask->GetNode()->SetActive(false);
}

void ThreeColumnScrollDeck::OnDestroyed() {
    if (_scrollMask) _scrollMask->GetNode()->Destroy();
    StandardDeck::OnDestroyed();
}

// ---- Pieces ----

void ThreeColumnScrollDeck::OnOutOfScroll(DraggablePiece& piece) {
    if (std::ranges::count(CurrentPieces(), &piece) > 0) ShowWholeSlot(piece);
    StandardDeck::OnOutOfScroll(piece);
}

// A piece that comes back must not vanish at the mask's edge.
void ThreeColumnScrollDeck::ShowWholeSlot(DraggablePiece& piece) {
    constexpr float Margin = 12, Seconds = 0.3f;
    Rectangle& viewport = *ScrollRect().Viewport();
    const Area view = viewport.Local(), bounds = GetPieceBoundsInViewport(viewport, piece);
    float rise = 0;
    // Y grows upwards. With the view from -400 to 400, a piece whose bottom is at -430 lifts the
    // content by 30 + 12 = 42; one whose top is at 425 lowers it by 25 + 12 = 37.
    if (bounds.y < view.y) {
        rise = view.y - bounds.y + Margin;
    } else if (bounds.MaxY() > view.MaxY()) {
        rise = view.MaxY() - bounds.MaxY() - Margin;
    } else {
        return;
    }
    Tween::AnchoredTo(ScrollContent(), ScrollContent()->AnchoredPosition() + Vec2{0, rise}, Seconds)
        ->SetEase(Ease::OutCubic);
}

bool ThreeColumnScrollDeck::TryGetEmptySpaceForPosition(Vec3, game::DeckEmptySpace& emptySpace) {
    emptySpace = {};
    return false;
}

void ThreeColumnScrollDeck::AnimateMove() {
    PositionController().AnimateMove();
    PositionController().UpdateContainerSize();
}

// ---- Scrolling to a piece ----

Vec2 ThreeColumnScrollDeck::ScrollPositionAtDepth(DraggablePiece& piece, float depth) {
    const Vec2 now = ScrollContent()->AnchoredPosition();
    if (piece.State != DraggablePieceState::InDeck) return now;
    const float hidden = std::max(ScrollContent()->Size().y - ViewHeight(), 0.0f);
    // Content 1500 high in a view of 600 can scroll by 900. A piece centred at -700 with depth 300
    // gives 400; one at -100 would give -200 and stops at 0.
    return {now.x, std::clamp(-piece.GetCenterLocalPosition().y - depth, 0.0f, hidden)};
}

Vec2 ThreeColumnScrollDeck::GetScrollTargetPosition(DraggablePiece& piece) {
    return ScrollPositionAtDepth(piece, ViewHeight() / 2);
}

Vec2 ThreeColumnScrollDeck::GetRandomVisibleScrollTargetPosition(DraggablePiece& piece) {
    const float half = piece.GetRectangle()->Size().y * piece.GetNode()->Scale().y / 2;
    // A piece 200 high in a view of 600 gets a depth from 100 to 500. One 800 high gets 300 at
    // both ends, so the range never turns over.
    const float low = std::min(half, ViewHeight() / 2), high = std::max(ViewHeight() - half, low);
    return ScrollPositionAtDepth(piece, App().GetRandom().Range(low, high));
}

}  // namespace vellicor::variants
