#include "game/pieces/InstallPieces.h"

#include "core/di/ContextBase.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "game/pieces/PiecePutHandlerDefault.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"

namespace vellicor::game {

void InstallPieceClasses() {
    App().GetAssets().Registry().Add<BestMoveAnimationView, DefaultGameFieldMistake>();
}

void InstallPieces(ContextBase& context) {
    context.Bind<MagnetizeWrapper>(std::make_shared<MagnetizeWrapper>());
    context.Bind<PlaceOnReleaseWrapper>(std::make_shared<PlaceOnReleaseWrapper>());
    auto putCallbacks = std::make_shared<PiecePutCallbackResolver>();
    putCallbacks->AddHandler(0, std::make_shared<PiecePutHandlerDefault>());
    context.Bind<PiecePutCallbackResolver>(putCallbacks);
    context.Bind<BestMoveWrapper>(std::make_shared<BestMoveWrapper>());
}

void StartPieces(ContextBase& context) {
    auto gameEvents = context.GetInstance<VellicorGameEvents>();
    context.GetInstance<MagnetizeWrapper>()->Init(*gameEvents);
    context.GetInstance<PlaceOnReleaseWrapper>()->Initialize(*context.GetInstance<savedata::PlayerData>(), *gameEvents);
    context.GetInstance<BestMoveWrapper>()->Initialize(*context.GetInstance<savedata::SaveDataStorage>());
    context.GetInstance<variants::PieceMatchAnimationWrapper>()->Initialize();
}

}  // namespace vellicor::game
