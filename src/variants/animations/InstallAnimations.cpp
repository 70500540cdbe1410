/*
 * Binds the animation services into the context and starts them in a second step. Each Start
 * function looks up the object that its Install function bound, so the Install must have run on
 * the same context before. The component classes go into the registry of the application's assets
 * instead, which needs no context.
 */
#include "variants/animations/InstallAnimations.h"

#include "app/config/IConfigValueProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "variants/animations/BannerAnimationWrapper.h"
#include "variants/animations/FinishFx.h"
#include "variants/animations/TransparencyLinesWrapper.h"
#include "variants/animations/celebration/StageCelebrationWrapper.h"
#include "variants/animations/screen/GsAnimationsPieceEffect.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"
#include "variants/animations/screen/LevelOpenOverlayView.h"
#include "variants/animations/screen/WrongPlaceMistake.h"
#include "variants/animations/storytelling/LevelStorytellingViews.h"
#include "variants/animations/storytelling/LevelStorytellingWrapper.h"

namespace vellicor::variants {

void InstallPieceAnimations(ContextBase& context) {
    context.Bind<game::ILineTransparency>(std::make_shared<TransparencyLinesWrapper>());
    // One object is bound under both types. StartFinishFx sets the flag through the concrete type,
    // and users of the interface see it because they get the same instance.
    const auto flash = std::make_shared<FinishFx>();
    context.Bind<FinishFx>(flash);
    context.Bind<game::IFinishFx>(flash);
}

void StartFinishFx(ContextBase& context) {
    context.GetInstance<FinishFx>()->Initialize();
}

void InstallAnimationClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<GsAnimationsPieceEffect, LevelOpenOverlayView, WrongPlaceMistake>();
    registry.Add<StageCelebrationOverlayView, CelebrationFieldSideAnchor>();
    registry.Add<LevelStorytellingOverlayView, LevelStorytellingToastView, LevelStorytellingTextOffsets>();
}

void InstallBannerAnimation(ContextBase& context) {
    context.Bind<screens::IBannerAnimationWrapper>(std::make_shared<BannerAnimationWrapper>());
}

void InstallGsAnimations(ContextBase& context) {
    const auto animations = std::make_shared<GsAnimationsWrapper>();
    context.Bind<GsAnimationsWrapper>(animations);
    context.Bind<game::IGsAnimations>(animations);
}

void StartGsAnimations(ContextBase& context) {
    // The config provider is dereferenced at once, so it must be bound in the context by now.
    context.GetInstance<GsAnimationsWrapper>()->Initialize(*context.GetInstance<app::IConfigValueProvider>());
}

void InstallStageCelebration(ContextBase& context) {
    // Bound twice for the same reason as the finish effect: a separate object behind the interface
    // would never be initialized.
    const auto celebration = std::make_shared<StageCelebrationWrapper>();
    context.Bind<StageCelebrationWrapper>(celebration);
    context.Bind<game::IStageCelebration>(celebration);
}

void StartStageCelebration(ContextBase& context) {
    context.GetInstance<StageCelebrationWrapper>()->Initialize(context);
}

void InstallStorytelling(ContextBase& context) {
    // Bound under its own type only, so users ask for the wrapper itself.
    context.Bind<LevelStorytellingWrapper>(std::make_shared<LevelStorytellingWrapper>());
}

void StartStorytelling(ContextBase& context) {
    context.GetInstance<LevelStorytellingWrapper>()->Initialize(context);
}

}  // namespace vellicor::variants
