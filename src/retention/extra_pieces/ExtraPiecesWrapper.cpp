/*
 * Builds the extra pieces event from its config and plugs it into the services that drive the
 * board, the main screen and the win screen. InstallExtraPieces binds an empty wrapper, and
 * StartExtraPieces later fills it, so the two have to run in that order on the same context.
 * Initialize makes the parts around one shared data provider, then the controller, and registers
 * hooks only once the controller is initialized. With the feature disabled it returns before any
 * of that, and the wrapper answers with a null controller.
 */
#include "retention/extra_pieces/ExtraPiecesWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "app/config/params/ExtraPieceConfigParams.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "levels/assets/AssetsManager.h"
#include "levels/history/LevelCompleteHistory.h"
#include "levels/model/Levels.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/board/ExtraPiecesModifiers.h"
#include "retention/extra_pieces/ui/EventEndPopups.h"
#include "retention/extra_pieces/ui/ExtraPieceBanner.h"
#include "retention/extra_pieces/ui/ExtraPieceWinScreenWidget.h"
#include "retention/extra_pieces/ui/SpecialLevelUnlocked.h"
#include "retention/extra_pieces/ui/UnlockSpecialLevelGsPopup.h"
#include "retention/extra_pieces/ui/UnlockSpecialLevelPopup.h"
#include "retention/notifications/VellicorNotificationsController.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/ClientAdditionalLevelsCatalogProvider.h"
#include "savedata/player/NotificationsDataController.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/banners/ClientBannersProviderAggregate.h"
#include "screens/win/flows/WinScreenTitleProviders.h"

namespace vellicor::retention {

namespace {

// Chooses the text at each call by the kind of device, and always gives one, so the optional is
// never empty.
class ExtraLevelTitleProvider : public screens::IWinScreenTitleProvider {
public:
    std::optional<screens::WinScreenText> GetTitle() override {
        return {
            {ScreenUtils::IsTablet() ? "special_level_completed_title_tablet" : "special_level_completed_title_phone"}};
    }
};

// Kind 1 decides from the player's level history and the notifications data, and gets a pointer to
// the event data, which therefore has to outlive the result.
std::unique_ptr<ISpecialLevelSegmentation> MakeSegmentation(int kind, ExtraPieceDataProvider& data,
                                                            ContextBase& services) {
    if (kind == 1) {
        return std::make_unique<HistoryBasedSegmentation>(
            &data, services.GetInstance<levels::LevelCompleteHistory>(),
            &services.GetInstance<VellicorNotificationsController>()->DataController());
    }
    // Every kind but 1 and 2 ends up with (7, 0), so a config value of 0 or 5 still gives a
    // working segmentation instead of a null one.
    return kind == 2 ? std::make_unique<DefaultSegmentation>(6, 1) : std::make_unique<DefaultSegmentation>(7, 0);
}

// All parts get the same data provider, which is how a change made through one is seen by the
// others. The bonus catalog is passed by address and stays the property of the player data.
ExtraPieceController::Parts MakeEventParts(const app::ExtraPieceConfigParams& params, ContextBase& services) {
    auto data = std::make_shared<ExtraPieceDataProvider>(*services.GetInstance<savedata::SaveDataStorage>());
    // The level count is set before the other parts receive the data, so their constructors
    // already find it initialized.
    data->Initialize(params.SpecialLevelsCount);
    auto& bonusCatalog = services.GetInstance<savedata::PlayerData>()->AdditionalLevels().ClientCatalogProvider();
    return {
        data,
        std::make_shared<ExtraLevelsDownloadProvider>(services.GetInstance<levels::ILevelCatalog>(), data),
        std::make_shared<ExtraPieceLevelAppender>(data, &bonusCatalog, levels::Levels::AvailableBeforeDays()),
        std::make_shared<ExtraPieceEventLifecycle>(data, params.EventStartDate,
                                                   MakeSegmentation(params.Segmentation, *data, services)),
    };
}

// Some objects are registered in two places on purpose: the analytics and collect modifiers keep
// one instance each, so that what they gather on the board is at hand when analytics are written
// or the level is won.
void AddBoardHooks(ExtraPieceController& controller, ContextBase& services) {
    const auto always = std::make_shared<game::PredefinedCondition>(true);
    // The controller is asked again at each check, so the answer follows the event as it stands
    // then and not as it stood at start-up.
    const auto withPieces = std::make_shared<game::PredicateCondition>(
        [event = Ref(&controller)](levels::LevelModel& level) { return event->HidesPiecesIn(level); });
    const auto analytics = std::make_shared<ExtraPieceAnalyticsModifier>();
    const auto collect = std::make_shared<AddCollectAnimationGameplayModifier>(&controller);

    auto& setup = *services.GetInstance<game::SetupModifiersProvider>();
    setup.AddModifier(withPieces, std::make_shared<AddExtraPiecesSetupModifier>(&controller));
    setup.AddModifier(always, analytics);  // it counts what the one before has added
    auto& gameplay = *services.GetInstance<game::GameplayModifiersProvider>();
    gameplay.AddModifier(withPieces, std::make_shared<AddPresentButtonGameplayModifier>(&controller));
    gameplay.AddModifier(always, std::make_shared<ExtraPiecesGameplayModifier>(&controller));
    gameplay.AddModifier(always, collect);
    services.GetInstance<game::AnalyticsModifierCollection>()->AddLevelAnalyticsModifier(analytics);
    services.GetInstance<game::PreWinAnimationProviderAggregate>()->AddProvider(collect);
}

}  // namespace

void ExtraPiecesWrapper::Initialize(ContextBase& services) {
    // Leaves _controller null, which PresentButtonWillBeAdded relies on.
    if (app::FeatureExtensions::Disabled(app::Feature::ExtraPieces)) return;
    const auto params =
        services.GetInstance<app::IConfigValueProvider>()->GetValidatedConfigValue<app::ExtraPieceConfigParams>(
            app::ConfigValue::special_levels);
    // Kept in a local because the download provider is registered below. The controller receives a
    // copy of the pointers, so both refer to the same objects.
    const ExtraPieceController::Parts parts = MakeEventParts(params, services);
    _controller = std::make_shared<ExtraPieceController>(parts);
    // The threshold is captured by value, as params ends with this method, while the completed
    // count is read at each call. With a threshold of 20, a player with 19 completed levels is
    // refused and one with 20 is let in.
    _controller->Initialize([player = services.GetInstance<savedata::PlayerData>(),
                             least = params.SpecialLevelsUnlock] { return player->CompletedLevelsCount() >= least; });

    AddBoardHooks(*_controller, services);
    services.GetInstance<levels::LevelStartConditionCollection>()->AddCondition(_controller);
    services.GetInstance<levels::AssetsManager>()->AddProvider(parts.Downloads);
    // Tied to the Extra level type, so regular levels keep their own titles.
    services.GetInstance<screens::WinScreenTitleProviderAggregate>()->AddProvider(
        levels::LevelType::Extra, std::make_shared<ExtraLevelTitleProvider>());
    services.GetInstance<screens::MainScreenPopupsProvider>()->AddProvider(_controller);
    services.GetInstance<screens::ClientBannersProviderAggregate>()->AddProvider(_controller);
    services.GetInstance<levels::ClientEventsCoreLikeWidgetProvider>()->AddProvider(_controller);
}

Ref<ExtraPieceController> ExtraPiecesWrapper::Controller() const {
    return _controller;
}

// Without a controller the answer is false, so callers need not check the feature first.
bool ExtraPiecesWrapper::PresentButtonWillBeAdded(const levels::LevelModel& level) const {
    return _controller && _controller->HidesPiecesIn(level);
}

// The wrapper is bound even while the feature is off, so it is the empty controller reference that
// fails here. Code that can run in that state should go through Controller() and test it.
ExtraPieceController& ExtraPieces() {
    return *ProjectContext::GetInstance<ExtraPiecesWrapper>()->Controller();
}

// Does not look at the feature flag, so the component classes are registered even when Initialize
// stops early.
void InstallExtraPiecesClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ExtraLevelPresentButton, ExtraPieceBanner, ExtraPieceWinScreenWidget, GiftAnimation>();
    registry.Add<SpecialLevelUnlockedView, TimeIsUpPopupView, YouDidItPopupView, UnlockSpecialLevelGsPopupView>();
    registry.Add<UnlockSpecialLevelPopupView, LevelsPanel, LevelViewItem>();
}

void InstallExtraPieces(ContextBase& context) {
    context.Bind<ExtraPiecesWrapper>(std::make_shared<ExtraPiecesWrapper>());
}

// Needs the wrapper's binding and every service that Initialize looks up to be in the context
// already.
void StartExtraPieces(ContextBase& context) {
    context.GetInstance<ExtraPiecesWrapper>()->Initialize(context);
}

}  // namespace vellicor::retention
