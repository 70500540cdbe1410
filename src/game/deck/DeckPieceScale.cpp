/*
 * Works out the scale at which a piece is shown in the deck. The size of its place on the board is
 * converted into the deck's units and kept if it fits; otherwise one factor for both axes shrinks
 * the sprite without distorting it.
 */
#include "game/deck/DeckPieceScale.h"

#include "engine/Rectangle.h"
#include "engine/drawing/Sprite.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"

namespace vellicor::game {

namespace {

constexpr float MaxPieceSizeInDeck = 0.7f, Padding = 7.5f;

// The place's size on the board, in the units of the deck.
Vec3 BoardScaleIn(const Rectangle& deck, IOriginalPieceInfoProvider& originalPiece) {
    return deck.GetNode()->World().Inverse().Direction(originalPiece.LossyScale());
}

}  // namespace

Vec3 DefaultPieceScale::GetScale(const Sprite* sprite, IOriginalPieceInfoProvider* originalPiece, Rectangle* deck) {
    if (!sprite || !originalPiece || !deck) return {};
    const Vec2 size = sprite->Bounds().Size(), cell = _layoutProvider->GetCellSize();
    const Vec3 scale = BoardScaleIn(*deck, *originalPiece);
    if (size.x * scale.x <= cell.x && size.y * scale.y <= cell.y) return scale;
    // The smaller ratio makes both sides fit: a sprite of 200 by 100 in a cell of 100 by 56 gets
    // min(0.5, 0.56) = 0.5 and shows as 100 by 50.
    const float fitting = std::min(cell.x / size.x, cell.y / size.y);
    return {fitting, fitting, 1};
}

Vec3 DraggablePieceScaler::GetDraggablePieceScaleInDeckByOriginal(const Sprite* sprite,
                                                                  IOriginalPieceInfoProvider& originalPiece,
                                                                  const Rectangle* deck, float cellSize) {
    if (!sprite || !deck) return {};
    const Vec2 size = sprite->Bounds().Size();
    const Vec3 scale = BoardScaleIn(*deck, originalPiece);
    // The margin comes off both ends, so a cell of 100 leaves 85 for the piece.
    const float room = cellSize - 2 * Padding;
    const float deckHeight = deck->Size().y, deckWorldHeight = deck->WorldBounds().height;
    if (size.x * scale.x <= room && size.y <= MaxPieceSizeInDeck * deckWorldHeight) return scale;
    const float fitting = std::min(room / size.x, MaxPieceSizeInDeck * deckHeight / size.y);
    return {fitting, fitting, 1};
}

}  // namespace vellicor::game
