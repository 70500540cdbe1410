/*
 * Links deck pieces to the cards drawn under them. Calls about a piece arrive through the
 * interface and become calls on its PieceTile. The constructor stores only settings; the parent
 * and the first tiles come with Initialize. From then on, a tile is either paired, fading out, or
 * waiting to be used again.
 */
#pragma once

#include "engine/assets/Template.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/deck/IPieceAdditionalObjectController.h"
#include "variants/deck/PieceTile.h"

namespace vellicor::variants {

// Keeps a tile under every piece of the deck. The tile of a piece that leaves is used again for one that comes back.
class PieceTileObjectController : public Object, public game::IPieceAdditionalObjectController {
public:
    PieceTileObjectController(std::shared_ptr<Template> tileTemplate, float extraTileSize, float tileRounding,
                              std::shared_ptr<game::IDeckLayoutProvider> layoutProvider)
        : _tileTemplate(std::move(tileTemplate)),
          _extraTileSize(extraTileSize),
          _tileRounding(tileRounding),
          _layoutProvider(std::move(layoutProvider)) {}

    void Initialize(Rectangle* parent, const game::DraggablePieces& pieces,
                    const std::vector<Vec2>& spawnPositions) override;
    void OnPieceRemoved(game::DraggablePiece& piece) override;
    // The tile appears at `position`, which need not be where the piece is at that moment.
    void OnPieceReturned(game::DraggablePiece& piece, Vec2 position) override;
    void OnPieceEnabled(game::DraggablePiece& piece, Vec2 position, float delay) override;
    void OnOrientationChanged() override;
    void OnMoveAnimationStart(game::DraggablePiece& piece, Vec2 position, const game::PieceMoveAnimationParams& params,
                              float delay) override;
    void OnMoveWithLineSwitchAnimationStart(game::DraggablePiece& piece, Vec2 position, Vec2 pathPosition,
                                            const game::PieceMoveAnimationParams& params, float delay) override;
    void OnMoveAnimationCancel(game::DraggablePiece& piece) override;
    // Reads the positions from the pieces that lie in the deck, and ends their tiles' moves.
    void UpdateObjectPositions() override;
    void UpdateSpecificObjectPosition(game::DraggablePiece& piece, Vec2 position) override;

private:
    // One piece with the tile under it; the pair lasts until the piece is removed.
    struct TiledPiece {
        Ref<game::DraggablePiece> Piece;
        Ref<PieceTile> Tile;
    };

    PieceTile* TileOf(const game::DraggablePiece& piece) const;  // null if the piece is not in the deck
    // Pairs the piece with a tile that is placed and sized, but doesn't start its fade-in.
    PieceTile& AddTile(const Ref<game::DraggablePiece>& piece, Vec2 position);
    void FitTile(PieceTile& tile) const;

    const std::shared_ptr<Template> _tileTemplate;
    // The extra size is added to the cell's width and height alike. The rounding is a divisor and
    // must not be zero.
    const float _extraTileSize, _tileRounding;
    const std::shared_ptr<game::IDeckLayoutProvider> _layoutProvider;
    // Null until Initialize.
    Ref<Rectangle> _parent;
    std::vector<TiledPiece> _tiled;
    // Tiles that have finished hiding. The last one in is the first to be used again.
    std::vector<Ref<PieceTile>> _freeTiles;
};

}  // namespace vellicor::variants
