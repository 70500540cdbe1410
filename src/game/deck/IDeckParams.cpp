/*
 * Builds the parts of the standard deck. Each call makes a new object, so a caller that needs the
 * same one twice must keep it.
 */
#include "game/deck/IDeckParams.h"

#include "game/deck/DeckLayoutProviderDefault.h"
#include "game/deck/IPieceHover.h"
#include "game/deck/PiecePositionControllerDefault.h"

namespace vellicor::game {

std::shared_ptr<IPieceHover> DefaultDeckParamsController::GetDeckHover(DeckBase&) {
    return std::make_shared<IPieceHover>();
}

std::shared_ptr<IPiecePositionController> DefaultDeckParamsController::GetPiecePositionController(
    std::shared_ptr<IDeckLayoutProvider> layoutProvider, std::shared_ptr<IDeckPieceScale> scaleProvider,
    ScrollView* scrollRect, std::shared_ptr<IPieceDragOffset> pieceDragOffset, bool) {
    // The null is the scroll callback, so scrolling by hand is reported to nobody, and the empty
    // `ExtraObjects` means that nothing travels along with the pieces.
    return std::make_shared<PiecePositionControllerDefault>(
        std::move(layoutProvider), std::move(scaleProvider), nullptr, scrollRect,
        PiecePositionControllerDefault::ExtraObjects{}, PieceMoveAnimationParams::Default(),
        std::move(pieceDragOffset));
}

std::shared_ptr<IDeckLayoutProvider> IDeckParams::GetDeckLayoutProvider(levels::LevelModel&) {
    return std::make_shared<DeckLayoutProviderDefault>();
}

}  // namespace vellicor::game
