#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::variants {

// Binds the animations of the lines and of the finished picture.
void InstallPieceAnimations(core::ContextBase& context);

void InstallAnimationClasses();
void StartFinishFx(core::ContextBase& context);
void InstallBannerAnimation(core::ContextBase& context);
void InstallGsAnimations(core::ContextBase& context);
void StartGsAnimations(core::ContextBase& context);
void InstallStageCelebration(core::ContextBase& context);
void StartStageCelebration(core::ContextBase& context);  // after the animation before an interstitial
void InstallStorytelling(core::ContextBase& context);
void StartStorytelling(core::ContextBase& context);

}  // namespace vellicor::variants
