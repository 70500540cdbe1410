/*
 * Fills the component registry and the context with what a level needs. Registration goes through
 * the same assets from which InstallBoard loads the materials and optional objects, so
 * InstallBoardClasses belongs before it. The field and pre-win animations have installers of their
 * own and can be bound apart from the rest.
 */
#include "game/board/InstallBoard.h"

#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/board/GameField.h"
#include "game/board/GameMaterials.h"
#include "game/board/GlesMaterialFix.h"
#include "game/board/LevelInfo.h"
#include "game/board/PoolObject.h"
#include "game/board/TextureScale.h"
#include "game/effects/AnimationFX.h"
#include "game/effects/LevelAnimations.h"
#include "game/effects/LevelStartFieldAnimationDefault.h"
#include "game/effects/MotionBlurInsideController.h"
#include "game/effects/PreWinAnimations.h"
#include "game/effects/StateEffects.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"

namespace vellicor::game {

void InstallBoardClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<GameField, LevelInfo, PieceInfo, PieceLine, CustomizablePieceInfo, PoolObject, TextureScale>();
    registry.Add<MatchAnimationFX, RewardAnimationFX, RewardSpriteChanger, FireFadeAnimation>();
    registry.Add<MotionBlurInsideController>();
    registry.Add<SpriteAnimationBehaviour, ColorStateEffect, EffectsCollection, GameMaterials,
                 app::OptionalObjectsProvider>();
}

// LevelData fetches this provider in its constructor and uses it later without a null check, so it
// must be bound before a level is built.
void InstallFieldAnimation(ContextBase& context) {
    context.Bind<LevelStartFieldAnimationProvider>(
        std::make_shared<LevelStartFieldAnimationProvider>(std::make_shared<LevelStartFieldAnimationDefault>()));
}

// GameRewardSequence falls back on default animations when this isn't bound.
void InstallPreWinAnimations(ContextBase& context) {
    context.Bind<PreWinAnimationProviderAggregate>(std::make_shared<PreWinAnimationProviderAggregate>());
}

void InstallBoard(ContextBase& context) {
    // One instance for the context: it remembers the reported levels, so a level loaded twice is
    // reported once.
    context.Bind<GlesMaterialFix>(std::make_shared<GlesMaterialFix>());
    context.BindWithImplementation<levels::LevelEvents>(std::make_shared<VellicorGameEvents>());
    context.Bind<PieceEvents>(std::make_shared<PieceEvents>());
    context.Bind<GameMaterials>(App().GetAssets().Get<GameMaterials>("board/GameMaterials"));
    context.Bind<app::OptionalObjectsProvider>(
        App().GetAssets().Get<app::OptionalObjectsProvider>(app::OptionalObjectsProvider::Shipped));
    context.Bind<LineCompleteAnimationProvider>(std::make_shared<LineCompleteAnimationProvider>());
}

}  // namespace vellicor::game
