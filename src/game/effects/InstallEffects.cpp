/*
 * Adds three effect components to the registry of the application's assets in one call; each of
 * them has a static Describe that lists its fields by name.
 */
#include "game/effects/InstallEffects.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/effects/GameplayCameraAnimationsController.h"
#include "game/effects/ParticleAnimationExtension.h"
#include "game/effects/RewardAnimationFlashFX.h"

namespace vellicor::game {

void InstallEffectClasses() {
    App()
        .GetAssets()
        .Registry()
        .Add<RewardAnimationFlashFX, GameplayCameraAnimationsController, ParticleAnimationExtension>();
}

}  // namespace vellicor::game
