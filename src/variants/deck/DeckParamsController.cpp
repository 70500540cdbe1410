/*
 * Derives the deck's measures from its fixed values and builds the objects that place its pieces
 * and react to a dragged one. A single row of tiles has built-in sizes for each kind of device,
 * while other decks take the configured sizes. The measures are worked out at each call, so they
 * follow a turn of the device although the values stay the same. A tutorial gets the plain
 * progress text and the default position controller, whatever the flags say.
 */
#include "variants/deck/DeckParamsController.h"

#include "app/common/Constants.h"
#include "core/screen/ScreenUtils.h"
#include "levels/model/LevelModel.h"
#include "variants/deck/DeckPieceHover.h"
#include "variants/deck/DeckScrollVibrationReaction.h"
#include "variants/deck/PiecePositionControllerEndless.h"
#include "variants/deck/PiecePositionControllerTwoLined.h"
#include "variants/deck/PieceTileObjectController.h"

namespace vellicor::variants {

namespace {

enum ProgressText { PlainProgress = 0, TilesProgress = 1, TwoRowsProgress = 2 };

float TileSpacing() {
    return ByDevice(32, 44, 44);
}

// Serves as both width and height, which makes the cells of a single row of tiles square.
float TileCell() {
    return ByDevice(84, 84, 56);
}

// Tiles close a gap one after another, once the empty one has begun to fade.
game::PieceMoveAnimationParams TileMoves() {
    return {.Duration = 0.35f,
            .Curve = app::Constants::Curves::InOutSine(),
            .StartDelayMovingLeft = 0.2f,
            .PerObjectDelayMovingLeft = 0.04f};
}

}  // namespace

float DeckParamsController::GetPadding() {
    // Two rows are asked about first, so a deck with both flags gets the narrow padding: 8 on a
    // phone, not 27.
    if (Data.HasTwoRows()) return ByDevice(8, 8, 6);
    return Data.HasTiles() ? ByDevice(27, 31, 31) : 25;
}

float DeckParamsController::GetSpacingX() {
    // Two rows of tiles count as an ordinary deck here and take the configured spacing, as they do
    // in the three methods below.
    return Data.HasOneRowOfTiles() ? TileSpacing() : Data.CurrentSizes().ItemSpacingX;
}

float DeckParamsController::GetSpacingY() {
    return Data.HasOneRowOfTiles() ? TileSpacing() : Data.CurrentSizes().ItemSpacingY;
}

float DeckParamsController::GetCellHorizontalSize() {
    return Data.HasOneRowOfTiles() ? TileCell() : Data.CurrentSizes().ItemSizeX;
}

float DeckParamsController::GetCellVerticalSize() {
    return Data.HasOneRowOfTiles() ? TileCell() : Data.CurrentSizes().ItemSizeY;
}

int DeckParamsController::GetProgressTextIndex(levels::LevelModel& level) {
    // The order decides: tiles in two rows still get the tiles' text. Two rows without tiles have
    // their own text on a tablet only, and on a phone they fall back to the plain one.
    if (level.Data->IsTutorial()) return PlainProgress;
    if (Data.HasTiles()) return TilesProgress;
    return Data.HasTwoRows() && ScreenUtils::IsTablet() ? TwoRowsProgress : PlainProgress;
}

std::shared_ptr<game::IPieceHover> DeckParamsController::GetDeckHover(game::DeckBase& deck) {
    // Without the flag the caller still gets an object, not null, so it can use the result
    // unchecked.
    if (Data.ItemMovability == 1) return std::make_shared<DeckPieceHover>(deck);
    return std::make_shared<game::IPieceHover>();
}

std::shared_ptr<game::IPiecePositionController> DeckParamsController::GetPiecePositionController(
    std::shared_ptr<game::IDeckLayoutProvider> layoutProvider, std::shared_ptr<game::IDeckPieceScale> scaleProvider,
    ScrollView* scrollRect, std::shared_ptr<game::IPieceDragOffset> pieceDragOffset, bool isTutorial) {
    std::shared_ptr<game::IDeckScrollCallback> scrollCallback;
    game::PiecePositionControllerDefault::ExtraObjects extraObjects;
    game::PieceMoveAnimationParams moves = game::PieceMoveAnimationParams::Default();
    // Captures by reference, so it passes on the callback, the extra objects and the moves as they
    // are when it is called. They must be set before that. The tutorial's call comes first and so
    // gets no callback, no extra objects and the default moves.
    const auto make = [&]<class Row>() {
        return std::make_shared<Row>(layoutProvider, scaleProvider, scrollCallback, scrollRect, extraObjects, moves,
                                     pieceDragOffset);
    };
    if (isTutorial) return make.operator()<game::PiecePositionControllerDefault>();

    if (Data.CenterFeedback == 1) scrollCallback = std::make_shared<DeckScrollVibrationReaction>();
    if (Data.HasTiles()) {
        moves = TileMoves();
        extraObjects.push_back(std::make_shared<PieceTileObjectController>(
            _tileTemplate, Data.HasTwoRows() ? 8 : 24, Data.HasTwoRows() ? 1.4f : 0.7f, layoutProvider));
    }
    // Two rows win over the endless deck when both flags are 1.
    if (Data.HasTwoRows()) return make.operator()<PiecePositionControllerTwoLined>();
    if (Data.Endless == 1) return make.operator()<PiecePositionControllerEndless>();
    return make.operator()<game::PiecePositionControllerDefault>();
}

}  // namespace vellicor::variants
