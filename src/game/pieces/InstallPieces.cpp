/*
 * Binds the services for pieces into a context and starts them in a separate step. The install
 * functions that take a context create the objects, and the start functions fetch them by type and
 * initialize them. A start function therefore has to run after the install function that binds its
 * wrapper, with the events and save data it asks for already obtainable from the context.
 */
#include "game/pieces/InstallPieces.h"

#include "core/di/ContextBase.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "game/pieces/PieceMatchAnimationWrapper.h"
#include "game/pieces/PiecePutHandlerDefault.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"

namespace vellicor::game {

void InstallPieceClasses() {
    // GameFieldMistake is abstract, so its concrete subclass is registered.
    App().GetAssets().Registry().Add<BestMoveAnimationView, DefaultGameFieldMistake>();
}

void InstallMagnet(ContextBase& context) {
    context.Bind<MagnetizeWrapper>(std::make_shared<MagnetizeWrapper>());
}

void InstallPiecePutHandlers(ContextBase& context) {
    auto putCallbacks = std::make_shared<PiecePutCallbackResolver>();
    // With this entry GetHandler has something to return instead of throwing. A handler of higher
    // priority wins over it, and another one added at 0 replaces it.
    putCallbacks->AddHandler(0, std::make_shared<PiecePutHandlerDefault>());
    context.Bind<PiecePutCallbackResolver>(putCallbacks);
}

void InstallPieces(ContextBase& context) {
    context.Bind<PieceMatchAnimationWrapper>(std::make_shared<PieceMatchAnimationWrapper>());
    context.Bind<PlaceOnReleaseWrapper>(std::make_shared<PlaceOnReleaseWrapper>());
    context.Bind<BestMoveWrapper>(std::make_shared<BestMoveWrapper>());
}

void StartPieceAnimations(ContextBase& context) {
    context.GetInstance<PieceMatchAnimationWrapper>()->Initialize();
}

// Hooks the cache reset to level start requests; without it the first distance read would stay in
// force for later levels.
void StartMagnet(ContextBase& context) {
    context.GetInstance<MagnetizeWrapper>()->Init(*context.GetInstance<VellicorGameEvents>());
}

void StartPlaceOnRelease(ContextBase& context) {
    context.GetInstance<PlaceOnReleaseWrapper>()->Initialize(*context.GetInstance<savedata::PlayerData>(),
                                                             *context.GetInstance<VellicorGameEvents>());
}

void StartBestMove(ContextBase& context) {
    context.GetInstance<BestMoveWrapper>()->Initialize(*context.GetInstance<savedata::SaveDataStorage>());
}

}  // namespace vellicor::game
