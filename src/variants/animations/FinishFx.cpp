/*
 * Plays the flash over a finished picture, but only if the feature was on when Initialize ran;
 * until then PlayAnimation does nothing.
 */
#include "variants/animations/FinishFx.h"

#include "app/features/FeatureExtensions.h"
#include "game/effects/RewardAnimationFlashFX.h"
#include "game/window/GameWindowViewAbObjects.h"

namespace vellicor::variants {

void FinishFx::Initialize() {
    _isEnabled = app::FeatureExtensions::Enabled(app::Feature::FinishFx);
}

void FinishFx::PlayAnimation(Vec2 initialLevelSize, game::GameWindowViewAbObjects& abObjects) {
    if (!_isEnabled) return;
    Node* made = abObjects.CreateFinishAnimation();
    auto* flash = made ? made->GetInChildren<game::RewardAnimationFlashFX>(true) : nullptr;
    // No node and a node without the flash component both end here, without an effect.
    if (!flash) return;
    flash->Initialize(initialLevelSize);
    flash->PlayFlashFxAnimation();
}

}  // namespace vellicor::variants
