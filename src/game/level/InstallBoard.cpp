/*
 * Fills a context with the shared objects of the board, one instance for each type bound. Most are
 * created here with nothing passed in; the materials come from the application's assets, so the
 * application has to be running by then. GameplayModifierBase later looks up the two event hubs by
 * type when a level begins, which is why they are bound under their own classes.
 */
#include "game/level/InstallBoard.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/level/GameMaterials.h"
#include "game/level/LevelStartFieldAnimationDefault.h"
#include "game/level/PreWinAnimations.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/modifiers/SetupModifiers.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"

namespace vellicor::game {

void InstallBoard(ContextBase& context) {
    context.Bind<VellicorGameEvents>(std::make_shared<VellicorGameEvents>());
    context.Bind<PieceEvents>(std::make_shared<PieceEvents>());
    // Features register and levels look up through these objects, so both sides have to resolve
    // the same instance: a modifier added to another provider isn't found here.
    context.Bind<GameplayModifiersProvider>(std::make_shared<GameplayModifiersProvider>());
    context.Bind<SetupModifiersProvider>(std::make_shared<SetupModifiersProvider>());
    context.Bind<OpenGameModifiersProvider>(std::make_shared<OpenGameModifiersProvider>());
    context.Bind<AnalyticsModifierCollection>(std::make_shared<AnalyticsModifierCollection>());
    context.Bind<GameMaterials>(App().GetAssets().Get<GameMaterials>("board/GameMaterials"));
    context.Bind<LineCompleteAnimationProvider>(std::make_shared<LineCompleteAnimationProvider>());
    // This provider is given its default animation at construction, unlike the line-complete one
    // above.
    context.Bind<LevelStartFieldAnimationProvider>(
        std::make_shared<LevelStartFieldAnimationProvider>(std::make_shared<LevelStartFieldAnimationDefault>()));
    context.Bind<PreWinAnimationProviderAggregate>(std::make_shared<PreWinAnimationProviderAggregate>());
    context.Bind<variants::PieceMatchAnimationWrapper>(std::make_shared<variants::PieceMatchAnimationWrapper>());
}

}  // namespace vellicor::game
