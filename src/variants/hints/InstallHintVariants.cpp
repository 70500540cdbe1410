/*
 * Registers the hint component classes and wires two hint variants, the offer and the soft hint,
 * into the context. For both, the install function makes the wrapper and binds it, and the start
 * function fetches that binding and initializes it with services from the context. So the install
 * function must have run on the context before the start function, and the services must be there
 * by then.
 */
#include "variants/hints/InstallHintVariants.h"

#include "app/ads/HintFreeStatusAggregator.h"
#include "app/config/VellicorAbController.h"
#include "app/store/InAppRestoreController.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/DescribeImpl.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/hints/HintViewAggregator.h"
#include "game/window/NavBarProviderAggregate.h"
#include "game/window/PresentButtonProviders.h"
#include "presentation/sound/SoundModels.h"
#include "savedata/player/PlayerData.h"
#include "savedata/player/SaveDataStorage.h"
#include "variants/hints/AbTooltip.h"
#include "variants/hints/effects/HintLightsAnimation.h"
#include "variants/hints/effects/HintParticleTrailAnimation.h"
#include "variants/hints/offer/HintOfferWindowView.h"
#include "variants/hints/offer/HintOfferWrapper.h"
#include "variants/hints/soft/ScrollEffectV2Controller.h"
#include "variants/hints/soft/SoftHintHintButtonExpander.h"
#include "variants/hints/soft/SoftHintStage2Button.h"
#include "variants/hints/soft/SoftHintWrapper.h"

namespace vellicor::variants {

void InstallHintVariantClasses() {
    auto& registry = App().GetAssets().Registry();
    // The two editor marks have no fields to load, but templates that carry them need their
    // classes to be known.
    registry.Add<AbTooltip, EditorOnlyBundleRendererFix, EditorOnlyBundleTextFix>();
    registry.Add<HintLightsAnimation, HintParticleTrailAnimation>();
    registry.Add<ScrollEffectV2Controller, SoftHintHintButtonExpander, SoftHintStage2Button>();
    registry.Add<AddHintsAnimation, HintOffer, HintOfferWindowView>();
}

void InstallHintOffer(ContextBase& context) {
    context.Bind<HintOfferWrapper>(std::make_shared<HintOfferWrapper>());
}

void StartHintOffer(ContextBase& context) {
    // C++20 accepts these designated initializers in the declared order of the members alone, so
    // moving a line can break the build.
    context.GetInstance<HintOfferWrapper>()->Initialize({
        .AbController = *context.GetInstance<app::VellicorAbController>(),
        .Sound = App().GetAssets().Get<presentation::SoundEngineSettingsScriptable>("sounds/HintOffer"),
        .Store = *context.GetInstance<platform::JexoStoreProjectController>(),
        .Purchases = *context.GetInstance<app::InAppRestoreController>(),
        .PlayerData = *context.GetInstance<savedata::PlayerData>(),
        .Storage = *context.GetInstance<savedata::SaveDataStorage>(),
        .Boosters = *context.GetInstance<game::HintBoosterAggregator>(),
        .HintViews = *context.GetInstance<game::HintViewAggregator>(),
        .FreeStatus = *context.GetInstance<app::HintFreeStatusAggregator>(),
    });
}

void InstallSoftHint(ContextBase& context) {
    // The wrapper takes its provider in the constructor, so OptionalObjectsProvider is needed at
    // install time already, earlier than the services of StartSoftHint.
    context.Bind<SoftHintWrapper>(
        std::make_shared<SoftHintWrapper>(context.GetInstance<app::OptionalObjectsProvider>()));
}

void StartSoftHint(ContextBase& context) {
    // The stars dereference what GetInstance returns, so no lookup may yield null here.
    context.GetInstance<SoftHintWrapper>()->Initialize({
        .AbController = *context.GetInstance<app::VellicorAbController>(),
        .Boosters = *context.GetInstance<game::HintBoosterAggregator>(),
        .NavBars = *context.GetInstance<game::NavBarProviderAggregate>(),
        .HintViews = *context.GetInstance<game::HintViewAggregator>(),
        .PresentButtons = *context.GetInstance<game::PresentButtonProviderAggregate>(),
        .Storage = *context.GetInstance<savedata::SaveDataStorage>(),
    });
}

}  // namespace vellicor::variants
