#include "economy/IapEconomyWrapper.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/config/VellicorAbController.h"
#include "app/features/FeatureExtensions.h"
#include "app/store/StoreController.h"
#include "app/time/DateController.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "economy/focus/FocusModeHooks.h"
#include "economy/focus/WasShownInterInFinishedGameTracker.h"
#include "economy/hooks/HeaderHooks.h"
#include "economy/hooks/HintHooks.h"
#include "economy/hooks/LevelHooks.h"
#include "economy/hooks/WinScreenHooks.h"
#include "economy/storefront/StoreFront.h"
#include "economy/ui/shop/StoreTab.h"
#include "economy/ui/starter/StarterPackWidget.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "net/http/InternetStateProvider.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/player/PlayerData.h"
#include "screens/me/MeSettingsFactoryScriptable.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

namespace {

std::shared_ptr<game::ILevelCondition> EveryLevel() {
    return std::make_shared<game::PredefinedCondition>(true);
}

// Moves the board down a little, since the bar at the top is fuller with the currency header in it.
void WrapPhoneLayout() {
    game::GameScreenLayoutResolver& resolver = *ProjectContext::GetInstance<game::GameScreenLayoutResolver>();
    resolver.RemoveLayoutProvider(game::GameScreenLayoutResolver::Priority::IapEconomy);
    auto layout = std::make_shared<game::OverrideGameScreenLayoutProvider>(resolver.GetLayoutProvider(false));
    layout->BottomBoardEmptySpaceOverride = {
        .MinHeight = 14, .PreferredHeight = 14, .FlexibleHeight = 1, .LayoutPriority = 2};
    resolver.AddLayoutProvider(game::GameScreenLayoutResolver::Priority::IapEconomy, false, layout);
}

}  // namespace

void IapEconomyWrapper::Initialize(ContextBase& context) {
    if (app::FeatureExtensions::Disabled(app::Feature::IapEconomy)) return;
    _params = context.GetInstance<app::VellicorAbController>()->GetValidatedConfigValue<app::IapEconomyParams>(
        app::ConfigValue::iap_economy);
    BuildStoreFront(context);
    BuildController(context);
    BuildPurchases(context);
    CountStarterPackSession();
    AddMenuHooks(context);
    if (_controller->HasFocusFeature()) AddFocusModeHooks(context);
    AddLevelHooks(context);
    AddWinScreenHooks(context);
    // A cached bundle is reported from inside the controller's Initialize.
    _controller->ResourcesLoaded.Add(this, &IapEconomyWrapper::OnResourcesLoaded);
    _controller->Initialize();
}

// ---- Building ----

void IapEconomyWrapper::BuildStoreFront(ContextBase& context) {
    const Ref<IJsonProvider> json = context.GetInstance<IJsonProvider>();
    _storeFront = std::make_shared<StoreFront>(StoreFront::Services{
        .ServerLink = App().GetAssets().Get<StoreFrontServerLink>(StoreFrontServerLink::Shipped),
        .InternetState = context.GetInstance<net::IInternetStateProvider>(),
        .DataProvider = std::make_shared<StoreFrontDataProvider>(*context.GetInstance<savedata::SaveDataStorage>()),
        .Network = context.GetInstance<net::ENetwork>(),
        .Client = context.GetInstance<net::ClientHeaders>(),
        .Json = json,
        .ConfigReader = _params.FocusModeEnabled == 1 ? std::make_shared<DefaultStoreFrontConfigReader>(json)
                                                      : std::make_shared<FocusModeDisabledConfigReader>(json)});
    _storeFront->Initialize(_params.IapEconomy, context.GetInstance<app::VellicorAbController>());
    _itemConstructor =
        std::make_shared<PurchaseItemConstructor>(_storeFront, context.GetInstance<app::StoreController>());
}

void IapEconomyWrapper::BuildController(ContextBase& context) {
    _dataController = std::make_shared<IapEconomyDataController>(
        context.GetInstance<savedata::PlayerData>(), _params.StartingCoins, _params.StartingSkipits,
        _params.FocusModeEnabled == 1 ? _params.StartingFocusPass : 0,
        *context.GetInstance<savedata::SaveDataStorage>());
    const Ref<app::AdsVellicorManager> ads = context.GetInstance<app::AdsVellicorManager>();
    IapEconomyController::Services services{.DataController = _dataController,
                                            .AdsManager = ads,
                                            .ItemConstructor = _itemConstructor,
                                            .InterTracker = std::make_shared<WasShownInterInFinishedGameTracker>(
                                                *ads, context.GetInstance<levels::MainModel>(),
                                                *context.GetInstance<game::VellicorGameEvents>(), _dataController),
                                            .ResourcesManager = std::make_shared<IapEconomyResourcesManager>(
                                                context.GetInstance<net::ResourcesProvider>(), _storeFront),
                                            .AppController = context.GetInstance<platform::IJexoAppController>(),
                                            .Date = context.GetInstance<app::DateController>()};
    _controller = std::make_shared<IapEconomyController>(std::move(services), _params);
}

void IapEconomyWrapper::BuildPurchases(ContextBase& context) {
    _purchaseHandler =
        std::make_shared<IapEconomyPurchaseHandler>(context.GetInstance<app::StoreController>(), _controller,
                                                    context.GetInstance<app::AdsVellicorManager>(), _itemConstructor);
    _purchaseRunner = std::make_shared<IapEconomyPurchaseRunner>(_controller);

    // Payments from earlier runs are delivered in the next frame, when the analytics of boosters are listening too.
    const Ref<app::InAppRestoreController> payments = context.GetInstance<app::InAppRestoreController>();
    Tween::Call(0, this, [this, payments] { payments->AddHandler(_purchaseHandler); });
    // The service's configuration may know a product that the copies don't.
    _storeFront->OnConfigReady.AddCall(this, [this, payments] { payments->RetryCached(*_purchaseHandler); });
}

void IapEconomyWrapper::CountStarterPackSession() {
    const int stored = _dataController->Read().StarterPackSession;
    _sessionOnStart = stored == 0 ? 1 : stored;
    const int next = _sessionOnStart < _params.StarterPackStartSession ? _sessionOnStart + 1 : _sessionOnStart;
    if (next != stored) _dataController->Change([&](auto& record) { record.StarterPackSession = next; });
}

// ---- Hooks ----

void IapEconomyWrapper::AddMenuHooks(ContextBase& context) {
    const Ref<app::TabBarButtonsAggregator> tabs = context.GetInstance<app::TabBarButtonsAggregator>();
    tabs->AddProvider(1, std::make_shared<StoreTabBarButtonsProvider>(_controller));
    tabs->AddClickHandler(std::make_shared<StoreTabBarClickHandler>());
    context.GetInstance<screens::MainScreenModifierProvider>()->AddModifier(
        std::make_shared<IapEconomyMainScreenModifier>(_controller));
}

void IapEconomyWrapper::AddGalleryPopup(const std::shared_ptr<screens::IPopupProvider>& provider) {
    _popupProviders.push_back(provider);
    ProjectContext::GetInstance<screens::MainScreenPopupsProvider>()->AddProvider(
        provider, screens::ModulePopupOptions::BeforeModulePopups);
    provider->RequestShowPopup();  // the gallery may have come before the bundle
}

void IapEconomyWrapper::AddFocusModeHooks(ContextBase& context) {
    AddGalleryPopup(std::make_shared<FocusModePopupProvider>(_controller));

    auto isInFocus = [self = Ref(this)](levels::LevelModel& level) { return self->IsFocusMode(level); };
    context.GetInstance<game::GameWindowBackgroundColorsAggregator>()->AddProvider(
        game::GameWindowBackgroundColorsAggregator::Priority::FocusMode,
        std::make_shared<GameWindowBackgroundProviderFocus>(), std::make_shared<game::PredicateCondition>(isInFocus));

    context.GetInstance<app::AdsVellicorManager>()->AddShowLogic(
        1, std::make_shared<InterstitialShowLogicFocus>(),
        std::make_shared<FocusModeCondition>(_controller, context.GetInstance<levels::MainModel>()));

    auto shouldOpenWindow = [controller = Ref<IapEconomyController>(_controller)](levels::LevelModel& level) {
        return controller->CanShowOpenGameInFocusModePopup() && !controller->IsFocusMode(level);
    };
    context.GetInstance<game::OpenGameModifiersProvider>()->AddModifier(
        std::make_shared<game::PredicateCondition>(shouldOpenWindow),
        std::make_shared<FocusModeOpenGameModifier>(_controller), 1);
}

void IapEconomyWrapper::AddLevelHooks(ContextBase& context) {
    context.GetInstance<game::AnalyticsModifierCollection>()->AddLevelAnalyticsModifier(
        std::make_shared<IapEconomyAnalyticsModifier>(_controller));

    _hintDecorator =
        std::make_shared<IapEconomyHintDecorator>(_controller, context.GetInstance<app::OptionalObjectsProvider>());
    _hintViewProvider = std::make_shared<IapEconomyHintViewProvider>(_controller);
    context.GetInstance<game::HintViewAggregator>()->AddProvider(game::HintViewAggregator::Priority::IapEconomy,
                                                                 _hintViewProvider);
    context.GetInstance<app::HintFreeStatusAggregator>()->AddProvider(
        app::HintFreeStatusAggregator::Priority::IapEconomy, std::make_shared<IapEconomyHintFreeStatusProvider>());

    using NavBars = game::NavBarProviderAggregate;
    const Ref<NavBars> navBars = context.GetInstance<NavBars>();
    navBars->AddProvider(NavBars::Priority::IapEconomy, std::make_shared<IapEconomyNavBarProvider>(_controller));
    navBars->AddProvider(NavBars::Priority::HintsShopNewDesign,
                         std::make_shared<HintsShopNewDesignNavBarProvider>(_controller));
    context.GetInstance<game::PresentButtonProviderAggregate>()->AddProvider(
        game::PresentButtonProviderAggregate::Priority::IapEconomy,
        std::make_shared<IapEconomyPresentButtonProvider>(_controller));
    if (!ScreenUtils::IsTablet()) {
        WrapPhoneLayout();
        // The deck's variant, which has subscribed earlier, replaces its layout with every update.
        context.GetInstance<app::VellicorAbController>()->ConfigUpdated.AddCall(this, [] { WrapPhoneLayout(); });
    }

    const Ref<game::GameplayModifiersProvider> modifiers = context.GetInstance<game::GameplayModifiersProvider>();
    modifiers->AddModifier(EveryLevel(), std::make_shared<RemoveFocusModeModifier>(_controller));
    modifiers->AddModifier(EveryLevel(), std::make_shared<UpdateHintsCountFromInApp>(_controller));
    modifiers->AddModifier(std::make_shared<game::NotTutorialCondition>(),
                           std::make_shared<ShowStoreHeaderGameplayModifier>(_controller));
    modifiers->AddModifier(EveryLevel(), std::make_shared<IapEconomyAddCoinsForLevelModifier>(_controller));
}

void IapEconomyWrapper::AddWinScreenHooks(ContextBase& context) {
    _walletsWidgetSkipIt = std::make_shared<IapEconomyWalletWidgetSkipit>(_controller, _itemConstructor);
    const Ref<screens::WinScreenFlowProvider> flows = context.GetInstance<screens::WinScreenFlowProvider>();
    flows->AddProvider(std::make_shared<IapEconomyWinScreenFlowProvider>(_controller, flows),
                       screens::WinScreenFlowPriority::IapEconomy);
    context.GetInstance<screens::WinScreenModifierProvider>()->AddModifier(
        std::make_shared<StoreHeaderWinScreenModifier>(_controller, context.GetInstance<levels::MainModel>()));
}

// Adds the hooks that need the bundle.
void IapEconomyWrapper::OnResourcesLoaded(const IapEconomyResources& resources) {
    // A profile that is on the screen gains the shop's tab at once, as the gallery does.
    ProjectContext::GetInstance<screens::MeSettingsFactoryScriptable>()->UpdateMe(
        ProjectContext::GetInstance<app::TabBarButtonsAggregator>()->GetButtons(), ui::TabBarButtonType::Me);

    const auto modifiers = ProjectContext::GetInstance<game::GameplayModifiersProvider>();
    const auto wallet = std::make_shared<IapEconomyWalletProvider>(_controller, resources.GraphicProvider->WalletData);
    _walletsWidgetSkipIt->Init(wallet);
    ProjectContext::GetInstance<levels::ClientEventsCoreLikeWalletProvider>()->AddProvider(wallet);
    modifiers->AddModifier(std::make_shared<game::NonCompletedNonTutorialCondition>(), wallet);

    ProjectContext::GetInstance<game::HintBoosterAggregator>()->AddProvider(
        game::HintBoosterAggregator::Priority::Store, std::make_shared<IapEconomyHintBoosterProvider>());
    modifiers->AddModifier(EveryLevel(), _hintViewProvider);

    const auto widget = std::make_shared<StarterPackWidgetProvider>(
        _controller, resources.GraphicProvider->StarterPackWidgetViewPrefab);
    ProjectContext::GetInstance<screens::MainScreenWidgetProviderAggregate>()->AddWidgetProvider(widget);
    if (_sessionOnStart < _params.StarterPackStartSession) return;
    AddGalleryPopup(std::make_shared<StarterPackPopupProvider>(
        _controller, WhileAlive(widget, &StarterPackWidgetProvider::OnStarterPackPopupClosed)));
}

// ---- For the windows and the rest of the game ----

void IapEconomyWrapper::Purchase(PurchaseItem::Pointer item, PurchasePlacement placement, PurchaseListeners listeners) {
    const PurchaseTask::Pointer task = _purchaseHandler->ProcessPurchase(std::move(item), placement);
    _purchaseRunner->ProcessPurchase(task, _controller->WindowsManager(), std::move(listeners));
}

bool IapEconomyWrapper::IsFocusMode(const levels::LevelModel& level) const {
    return _controller && _controller->IsFeatureEnabled() && _controller->IsFocusMode(level);
}

bool IapEconomyWrapper::TryGetFixedSpaceGs(float& fixedSpace) const {
    fixedSpace = 76;
    return !HasShop();
}

game::IIapEconomyHintDecorator* IapEconomyWrapper::HintDecorator() {
    return _hintDecorator.get();
}

ui::cards::JexoWalletWidgetRewardedMode IapEconomyWrapper::GetWalletsAnimationStyle() {
    using enum ui::cards::JexoWalletWidgetRewardedMode;
    return HasShop() ? DoubleAll : Default;
}

ui::cards::JexoWalletsWidgetAnimationSettings IapEconomyWrapper::GetWalletsAnimationSettings() {
    if (HasShop()) return {.CollectButtonShowDelay = 0.5f};
    return {};
}

bool IapEconomyWrapper::IsWinScreenRewardedDisabled() {
    return HasShop() && _controller->HasAutoCollectWinScreen();
}

std::shared_ptr<ui::cards::IJexoWalletsWidgetSkipIt> IapEconomyWrapper::GetWalletsWidgetSkipIt(int walletsCount) {
    if (_walletsWidgetSkipIt) _walletsWidgetSkipIt->UpdateWalletsCount(walletsCount);
    return _walletsWidgetSkipIt;
}

}  // namespace vellicor::economy
