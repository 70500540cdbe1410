/*
 * Registers with the application's asset registry the component types that levels are made with,
 * from the field and its pieces to effects and materials. The registry is reached through App(),
 * so the application and its assets have to exist before the call.
 */
#include "game/level/LevelComponents.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/level/AnimationFX.h"
#include "game/level/FocusModeGameAnimation.h"
#include "game/level/GameField.h"
#include "game/level/GameMaterials.h"
#include "game/level/LevelInfo.h"
#include "game/level/MotionBlurInsideController.h"
#include "game/level/PoolObject.h"
#include "game/level/StateEffects.h"
#include "game/level/TextureScale.h"

namespace vellicor::game {

void InstallLevelComponents() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<GameField, LevelInfo, PieceInfo, PieceLine, CustomizablePieceInfo, PoolObject, TextureScale>();
    registry.Add<MatchAnimationFX, RewardAnimationFX, RewardSpriteChanger, FireFadeAnimation>();
    registry.Add<FocusModeGameAnimation, MotionBlurInsideController>();
    // GameMaterials is also the type that InstallBoard requests from these same assets by path.
    registry.Add<SpriteAnimationBehaviour, ColorStateEffect, EffectsCollection, GameMaterials>();
}

}  // namespace vellicor::game
