/*
 * Builds the affirmation and daily streak features and connects them to the game.
 * InstallAffirmationsAndStreak binds two empty wrappers, and StartAffirmationsAndStreak then fills
 * them, affirmations first, because the streak looks up the affirmation controller. Each wrapper
 * owns its controller and hands it a configured mode, the save storage and a level provider, then
 * the win handler resolver. InstallStreakClasses works on the asset registry alone and needs no
 * context.
 */
#include "retention/streak/InstallStreak.h"

#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "retention/streak/AffirmationController.h"
#include "retention/streak/AffirmationGreetingPopup.h"
#include "retention/streak/AffirmationOverlays.h"
#include "retention/streak/DailyStreakController.h"
#include "retention/streak/StreakBadge.h"

namespace vellicor::retention {

namespace {

// The condition is constantly true, so the provider is added without regard to the kind of level.
// Each call makes and registers a new one, so the two controllers do not share theirs.
std::shared_ptr<game::LevelDataProvider> FollowEveryLevel(core::ContextBase& context) {
    auto level = std::make_shared<game::LevelDataProvider>();
    context.GetInstance<game::GameplayModifiersProvider>()->AddModifier(
        std::make_shared<game::PredefinedCondition>(true), level);
    return level;
}

int ConfiguredMode(core::ContextBase& context, app::ConfigValue value) {
    return context.GetInstance<app::IConfigValueProvider>()->GetConfigValue<int>(value);
}

}  // namespace

void AffirmationWrapper::Initialize(core::ContextBase& context) {
    // Leaving here also means that no popup provider and no win handler is registered.
    if (app::FeatureExtensions::Disabled(app::Feature::Affirmations)) return;
    _controller = std::make_shared<AffirmationController>(
        ConfiguredMode(context, app::ConfigValue::affirmation_mode),
        context.GetInstance<presentation::LocalizationController>().Get(), FollowEveryLevel(context),
        *context.GetInstance<savedata::SaveDataStorage>());
    _controller->Initialize(*context.GetInstance<game::GroupWinCallbackResolver>());
    _popupProvider = std::make_shared<AffirmationMainScreenPopupProvider>(*_controller);
    // Only the raw pointer is handed over, so _popupProvider has to keep the object alive for as
    // long as the main screen may ask it.
    context.GetInstance<screens::MainScreenPopupsProvider>()->AddProvider(
        _popupProvider.get(), screens::ModulePopupOptions::BeforeModulePopups);
}

void DailyStreakWrapper::Initialize(core::ContextBase& context) {
    if (app::FeatureExtensions::Disabled(app::Feature::DailyStreak)) return;
    const auto winHandlers = context.GetInstance<game::GroupWinCallbackResolver>();
    _controller = std::make_shared<DailyStreakController>(ConfiguredMode(context, app::ConfigValue::daily_streak),
                                                          FollowEveryLevel(context),
                                                          *context.GetInstance<savedata::SaveDataStorage>());
    _controller->Initialize(*winHandlers);
    // Unlike the level provider, which is added for any level, this modifier depends on a
    // condition.
    context.GetInstance<game::GameplayModifiersProvider>()->AddModifier(
        std::make_shared<game::NonCompletedNonTutorialCondition>(),
        std::make_shared<DailyStreakGameplayModifier>(*_controller));
    context.GetInstance<screens::MainScreenModifierProvider>()->AddModifier(
        std::make_shared<DailyStreakMainScreenModifier>(*_controller));
    // The combined handler needs both controllers. With affirmations off the pointer is null, and
    // the streak works with its own handler alone.
    if (AffirmationController* affirmations = context.GetInstance<AffirmationWrapper>()->Controller()) {
        winHandlers->AddWinHandler(StreakAffirmationPriority,
                                   std::make_shared<StreakAffirmationWinHandler>(*_controller, *affirmations));
    }
}

void InstallStreakClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<Affirmation1Animation, Affirmation2Animation, Affirmation3Animation, DailyStreakAffirmation,
                 TextLineOpacity, ShaderGradientSetup, OverrideLocaledTmpFont>();
    registry.Add<AffirmationGreetingPopupView, MilestoneWindowView, MilestoneWidget, MilestoneItem, StreakBadge>();
}

void InstallAffirmationsAndStreak(core::ContextBase& context) {
    context.Bind<AffirmationWrapper>(std::make_shared<AffirmationWrapper>());
    context.Bind<DailyStreakWrapper>(std::make_shared<DailyStreakWrapper>());
}

void StartAffirmationsAndStreak(core::ContextBase& context) {
    // Swapping these two calls would raise no error: the streak would find a null affirmation
    // controller and skip the combined handler.
    context.GetInstance<AffirmationWrapper>()->Initialize(context);
    context.GetInstance<DailyStreakWrapper>()->Initialize(context);
}

}  // namespace vellicor::retention
