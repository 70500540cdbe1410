#include "game/pieces/InstallPieces.h"

#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/events/MagnetizeWrapper.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/GameFieldMistake.h"
#include "game/pieces/PiecePutHandlerDefault.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "savedata/player/PlayerData.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::game {

void InstallPieceClasses() {
    App().GetAssets().Registry().Add<app::OptionalObjectsProvider, DefaultGameFieldMistake>();
}

void InstallPieces(ContextBase& context) {
    context.Bind<MagnetizeWrapper>(std::make_shared<MagnetizeWrapper>());
    context.Bind<PlaceOnReleaseWrapper>(std::make_shared<PlaceOnReleaseWrapper>());
    auto putCallbacks = std::make_shared<PiecePutCallbackResolver>();
    putCallbacks->AddHandler(0, std::make_shared<PiecePutHandlerDefault>());
    context.Bind<PiecePutCallbackResolver>(putCallbacks);
    context.Bind<ILineTransparency>(std::make_shared<variants::TransparencyLinesWrapper>());
    context.Bind<app::OptionalObjectsProvider>(
        App().GetAssets().Get<app::OptionalObjectsProvider>(app::OptionalObjectsProvider::Shipped));
}

void InitializePieces() {
    auto gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    ProjectContext::GetInstance<MagnetizeWrapper>()->Init(*gameEvents);
    ProjectContext::GetInstance<PlaceOnReleaseWrapper>()->Initialize(
        *ProjectContext::GetInstance<savedata::PlayerData>(), *gameEvents);
    ProjectContext::GetInstance<variants::PieceMatchAnimationWrapper>()->Initialize();
}

}  // namespace vellicor::game
