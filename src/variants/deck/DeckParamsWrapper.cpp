#include "variants/deck/DeckParamsWrapper.h"

#include "game/deck/DeckLayoutProviderDefault.h"
#include "game/deck/IPieceHover.h"
#include "game/deck/PiecePositionControllerDefault.h"

namespace vellicor::variants {

std::shared_ptr<game::IPieceHover> DefaultDeckParamsController::GetDeckHover(game::DeckBase&) {
    return std::make_shared<game::IPieceHover>();
}

std::shared_ptr<game::IPiecePositionController> DefaultDeckParamsController::GetPiecePositionController(
    std::shared_ptr<game::IDeckLayoutProvider> layoutProvider, std::shared_ptr<game::IDeckPieceScale> scaleProvider,
    ScrollView* scrollRect, std::shared_ptr<game::IPieceDragOffset> pieceDragOffset, bool) {
    return std::make_shared<game::PiecePositionControllerDefault>(
        std::move(layoutProvider), std::move(scaleProvider), nullptr, scrollRect,
        game::PiecePositionControllerDefault::ExtraObjects{}, game::PieceMoveAnimationParams::Default(),
        std::move(pieceDragOffset));
}

std::shared_ptr<game::IDeckLayoutProvider> DeckParamsWrapper::GetDeckLayoutProvider(levels::LevelModel&) {
    return std::make_shared<game::DeckLayoutProviderDefault>();
}

}  // namespace vellicor::variants
