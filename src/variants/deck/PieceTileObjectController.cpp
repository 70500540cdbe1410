/*
 * Pairs each deck piece with a tile in _tiled and forwards what happens to the piece to that tile.
 * AddTile takes a tile from _freeTiles or makes one; OnPieceRemoved breaks the pair and gives the
 * tile back once it has faded. Initialize has to come first, since new tiles are made under
 * _parent. Calls about a piece without a tile do nothing.
 */
#include "variants/deck/PieceTileObjectController.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

using game::DraggablePiece;

PieceTile* PieceTileObjectController::TileOf(const DraggablePiece& piece) const {
    // Pieces are told apart by address, not by content.
    const auto found = std::ranges::find_if(_tiled, [&](const TiledPiece& each) { return each.Piece == &piece; });
    return found == _tiled.end() ? nullptr : found->Tile.Get();
}

void PieceTileObjectController::FitTile(PieceTile& tile) const {
    // The extra size is added once to each side length: a cell of 100 x 100 with 10 extra gives a
    // tile of 110 x 110.
    tile.Initialize(_layoutProvider->GetCellSize() + Vec2{_extraTileSize, _extraTileSize}, _tileRounding);
}

PieceTile& PieceTileObjectController::AddTile(const Ref<DraggablePiece>& piece, Vec2 position) {
    // A new tile passes through the free list, so new and used tiles are set up by the same steps.
    if (_freeTiles.empty()) _freeTiles.push_back(_tileTemplate->Instantiate<PieceTile>(_parent->GetNode()));
    PieceTile& tile = *_freeTiles.back();
    _freeTiles.pop_back();
    tile.Place(position);
    FitTile(tile);
    _tiled.push_back({piece, &tile});
    return tile;
}

void PieceTileObjectController::Initialize(Rectangle* parent, const game::DraggablePieces& pieces,
                                           const std::vector<Vec2>& spawnPositions) {
    _parent = parent;
    // There must be a spawn position for each piece, in the same order.
    for (size_t i = 0; i < pieces.size(); ++i) AddTile(pieces[i], spawnPositions[i]);
}

void PieceTileObjectController::OnPieceRemoved(DraggablePiece& piece) {
    const Ref<PieceTile> tile = TileOf(piece);
    if (!tile) return;
    // The pair goes at once, so later calls for this piece no longer reach the fading tile.
    std::erase_if(_tiled, [&](const TiledPiece& each) { return each.Tile == tile; });
    tile->OnMoveAnimationCancel();
    // The tile becomes free only after it has faded. A piece that returns sooner gets another one,
    // not a tile that is about to be switched off.
    tile->AnimateHide(WhileAlive(this, [this, tile] { _freeTiles.push_back(tile); }));
}

void PieceTileObjectController::OnPieceReturned(DraggablePiece& piece, Vec2 position) {
    // A used tile was left inactive and shrunk; AnimateShow brings it back.
    AddTile(&piece, position).AnimateShow();
}

void PieceTileObjectController::OnPieceEnabled(DraggablePiece& piece, Vec2 position, float delay) {
    constexpr float EnableSeconds = 0.5f;
    if (PieceTile* tile = TileOf(piece)) {
        tile->OnMoveAnimationStart(position, EnableSeconds, delay, app::Constants::Curves::DefaultTween());
    }
}

void PieceTileObjectController::OnOrientationChanged() {
    // Every paired tile gets the layout's present cell size, even one whose piece is out of place
    // and is passed over by the next step.
    for (const TiledPiece& each : _tiled) FitTile(*each.Tile);
    UpdateObjectPositions();
}

void PieceTileObjectController::OnMoveAnimationStart(DraggablePiece& piece, Vec2 position,
                                                     const game::PieceMoveAnimationParams& params, float delay) {
    // The piece's own duration, delay and curve are used, which keeps the tile under it all the
    // way.
    if (PieceTile* tile = TileOf(piece)) tile->OnMoveAnimationStart(position, params.Duration, delay, params.Curve);
}

void PieceTileObjectController::OnMoveWithLineSwitchAnimationStart(DraggablePiece& piece, Vec2 position,
                                                                   Vec2 pathPosition,
                                                                   const game::PieceMoveAnimationParams& params,
                                                                   float delay) {
    if (PieceTile* tile = TileOf(piece)) {
        tile->OnMoveWithLineSwitchAnimationStart(position, pathPosition, params.Duration, delay, params.Curve);
    }
}

void PieceTileObjectController::OnMoveAnimationCancel(DraggablePiece& piece) {
    if (PieceTile* tile = TileOf(piece)) tile->OnMoveAnimationCancel();
}

void PieceTileObjectController::UpdateObjectPositions() {
    for (const auto& [piece, tile] : _tiled) {
        // A piece that is being dragged or flying back is skipped, or its tile would jump to it
        // and lose its move.
        if (piece && piece->State == game::DraggablePieceState::InDeck) tile->Place(piece->GetCenterLocalPosition());
    }
}

void PieceTileObjectController::UpdateSpecificObjectPosition(DraggablePiece& piece, Vec2 position) {
    // The caller's position counts here, not the piece's, so a tile can wait at a cell while its
    // piece is still flying there.
    if (PieceTile* tile = TileOf(piece)) tile->Place(position);
}

}  // namespace vellicor::variants
