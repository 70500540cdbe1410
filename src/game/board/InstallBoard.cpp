#include "game/board/InstallBoard.h"

#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/board/GameField.h"
#include "game/board/GameMaterials.h"
#include "game/board/LevelInfo.h"
#include "game/board/PoolObject.h"
#include "game/board/TextureScale.h"
#include "game/effects/AnimationFX.h"
#include "game/effects/FocusModeGameAnimation.h"
#include "game/effects/LevelStartFieldAnimationDefault.h"
#include "game/effects/MotionBlurInsideController.h"
#include "game/effects/PreWinAnimations.h"
#include "game/effects/StateEffects.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/modifiers/SetupModifiers.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::game {

void InstallBoardClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<GameField, LevelInfo, PieceInfo, PieceLine, CustomizablePieceInfo, PoolObject, TextureScale>();
    registry.Add<MatchAnimationFX, RewardAnimationFX, RewardSpriteChanger, FireFadeAnimation>();
    registry.Add<FocusModeGameAnimation, MotionBlurInsideController>();
    registry.Add<SpriteAnimationBehaviour, ColorStateEffect, EffectsCollection, GameMaterials,
                 app::OptionalObjectsProvider>();
}

void InstallBoard(ContextBase& context) {
    context.Bind<VellicorGameEvents>(std::make_shared<VellicorGameEvents>());
    context.Bind<PieceEvents>(std::make_shared<PieceEvents>());
    context.Bind<GameplayModifiersProvider>(std::make_shared<GameplayModifiersProvider>());
    context.Bind<SetupModifiersProvider>(std::make_shared<SetupModifiersProvider>());
    context.Bind<OpenGameModifiersProvider>(std::make_shared<OpenGameModifiersProvider>());
    context.Bind<AnalyticsModifierCollection>(std::make_shared<AnalyticsModifierCollection>());
    context.Bind<GameMaterials>(App().GetAssets().Get<GameMaterials>("board/GameMaterials"));
    context.Bind<app::OptionalObjectsProvider>(
        App().GetAssets().Get<app::OptionalObjectsProvider>(app::OptionalObjectsProvider::Shipped));
    context.Bind<LineCompleteAnimationProvider>(std::make_shared<LineCompleteAnimationProvider>());
    context.Bind<LevelStartFieldAnimationProvider>(
        std::make_shared<LevelStartFieldAnimationProvider>(std::make_shared<LevelStartFieldAnimationDefault>()));
    context.Bind<PreWinAnimationProviderAggregate>(std::make_shared<PreWinAnimationProviderAggregate>());
    context.Bind<ILineTransparency>(std::make_shared<variants::TransparencyLinesWrapper>());
    context.Bind<variants::PieceMatchAnimationWrapper>(std::make_shared<variants::PieceMatchAnimationWrapper>());
}

}  // namespace vellicor::game
