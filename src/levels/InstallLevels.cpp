/*
 * Wires the level services into the context in two phases. The Install functions create objects
 * and bind them, and the Start functions fetch them again and connect them to each other, which
 * lets services that need one another be built first and joined later. A function that
 * dereferences what GetInstance returns needs that service to be bound before it runs. The
 * catalogue shows the circle best: the player's data needs its bonus levels, and StartLevelCatalog
 * later gives it the provider of additional levels.
 */
#include "levels/InstallLevels.h"

#include "app/common/HeldService.h"
#include "app/config/VellicorAbController.h"
#include "app/config/params/SoftPiecesParams.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "levels/assets/AssetsManager.h"
#include "levels/assets/CrashLevelReloader.h"
#include "levels/assets/ProgressionLevelDownloadProvider.h"
#include "levels/catalogue/EventsCoreOrvilHelper.h"
#include "levels/catalogue/Orvil.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "levels/catalogue/OrvilServerLink.h"
#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/flow/EventLevelsIdsCleaner.h"
#include "levels/flow/LevelEvents.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "levels/flow/LevelStrategies.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/history/LevelCompleteHistory.h"
#include "levels/model/MainModel.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "net/http/InternetStateProvider.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/AdditionalLevelsProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::levels {

namespace {

// The set of built-in levels is chosen before the soft pieces themselves are started.
bool IsContourlessEnabled(app::IConfigValueProvider& values) {
    // The config value is read only if the feature is on, and only the value 1 counts as enabled.
    return app::FeatureExtensions::Enabled(app::Feature::SoftPieces) &&
           values.GetValidatedConfigValue<app::SoftPiecesParams>(app::ConfigValue::soft_pieces).Contourless == 1;
}

}  // namespace

void InstallLevelClasses() {
    // InstallLevelCatalog gets assets of two of these types, so the registration belongs before
    // it.
    App().GetAssets().Registry().Add<OrvilBuiltInResources, OrvilBuiltInResourcesProvider, OrvilServerLink>();
}

void InstallLevelAssets(ContextBase& context) {
    savedata::SaveDataStorage& storage = *context.GetInstance<savedata::SaveDataStorage>();
    // One object is bound under two types: the Start functions need the full manager, while users
    // of ILevelAssets see only the deletion of completed levels. Two separate objects would each
    // keep their own queue and providers.
    auto assetsManager = std::make_shared<AssetsManager>(storage);
    context.Bind<AssetsManager>(assetsManager);
    context.Bind<ILevelAssets>(assetsManager);
    context.Bind<CrashLevelReloader>(std::make_shared<CrashLevelReloader>(storage));
}

void InstallLevelStartConditions(ContextBase& context) {
    context.Bind<LevelStartConditionCollection>(std::make_shared<LevelStartConditionCollection>());
}

void InstallLevelCatalog(ContextBase& context) {
    OrvilBuiltInResourcesWrapper builtIn(
        App().GetAssets().Get<OrvilBuiltInResourcesProvider>("levels/BuiltInLevelSets"));
    // The choice of the set has to come before BuiltInResources is read below, since the catalogue
    // is constructed with the result.
    builtIn.Initialize(IsContourlessEnabled(*context.GetInstance<app::VellicorAbController>()));
    auto orvil = std::make_shared<Orvil>(OrvilInitializationData{
        .Network = context.GetInstance<net::ENetwork>(),
        .InternetStateProvider = context.GetInstance<net::IInternetStateProvider>(),
        .RegularCatalogServerLink = App().GetAssets().Get<OrvilServerLink>(OrvilServerLink::ShippedRegular),
        .BonusCatalogServerLink = App().GetAssets().Get<OrvilServerLink>(OrvilServerLink::ShippedBonus),
        .BuiltInResources = builtIn.BuiltInResources(),
        .Client = context.GetInstance<net::ClientHeaders>(),
        .SaveDataStorage = *context.GetInstance<savedata::SaveDataStorage>(),
    });
    // Both bindings share one catalogue, so what StartLevelCatalog sets up on Orvil also holds for
    // those who ask for ILevelCatalog.
    context.Bind<Orvil>(orvil);
    context.Bind<ILevelCatalog>(orvil);
    context.Bind<savedata::IAdditionalLevelsAdapter>(orvil->BonusCatalog());
    context.Bind<IEventsCoreLevels>(std::make_shared<EventsCoreOrvilHelper>());
    // The count comes from the finished catalogue, so it fits the built-in set that was chosen
    // above.
    context.Bind<RegularLevelsData>(std::make_shared<RegularLevelsData>(orvil->BuiltInLevelsCount()));
}

void InstallLevels(ContextBase& context) {
    savedata::SaveDataStorage& storage = *context.GetInstance<savedata::SaveDataStorage>();
    context.Bind<LevelCompleteHistory>(std::make_shared<LevelCompleteHistory>(storage));
    // Only the interface is named here, but StartLevelAssets asks for MainModel itself, so both
    // lookups have to reach this one object.
    context.BindWithImplementation<app::ICurrentLevel>(std::make_shared<MainModel>());
    context.BindWithImplementation<app::ILevelExits>(MakeStrategies());
    context.Bind<ClientEventsCoreLikeWalletProvider>(std::make_shared<ClientEventsCoreLikeWalletProvider>());
    context.Bind<ClientEventsCoreLikeWidgetProvider>(std::make_shared<ClientEventsCoreLikeWidgetProvider>());
}

void StartLevelAssets(ContextBase& context) {
    auto assetsManager = context.GetInstance<AssetsManager>();
    // The provider may be added before Init, because Init subscribes to those that are already
    // there. Neither call starts a download: that waits until a provider raises its event or
    // someone calls PreloadLevels.
    assetsManager->AddProvider(std::make_shared<ProgressionLevelDownloadProvider>(
        *context.GetInstance<platform::IConfigController>(), context.GetInstance<savedata::PlayerData>(),
        context.GetInstance<MainModel>(), context.GetInstance<RegularLevelsData>(), context.GetInstance<Orvil>()));
    assetsManager->Init(context.GetInstance<MainModel>(), context.GetInstance<Orvil>());
    // From here on each loaded scene is reported to the manager, which acts only on the menu.
    App().GetScenes().Loaded.Add(assetsManager.Get(), &AssetsManager::ReleaseAndRemoveCurrentLevel);
}

void StartCrashLevelReloader(ContextBase& context) {
    // Belongs after StartLevelAssets: Init may delete a level at once, and for that the manager
    // needs the catalogue it gets in its own Init, and its providers, which may want to keep the
    // level.
    context.GetInstance<CrashLevelReloader>()->Init(context.GetInstance<AssetsManager>());
}

void StartLevelCatalog(ContextBase& context) {
    // The provider of additional levels comes with the player's data, which is installed after the
    // catalogue, so it can't be passed to the constructor.
    context.GetInstance<Orvil>()->Init(context.GetInstance<savedata::AdditionalLevelsProvider>(),
                                       context.GetInstance<app::AbGroupsWrapper>()->GetGroupsProvider(),
                                       app::HeldService<app::VellicorAbController>(context));
}

void StartLevelStrategies(ContextBase& context) {
    context.GetInstance<LevelStrategyRegistry>()->Init();
}

void StartLevelHistory(ContextBase& context) {
    // The history is created with the storage alone and gets the level events here, so LevelEvents
    // must be bound by now.
    context.GetInstance<LevelCompleteHistory>()->Initialize(*context.GetInstance<LevelEvents>());
}

void InstallEventLevelsCleaner(ContextBase& context) {
    context.Bind<EventLevelsIdsCleaner>(std::make_shared<EventLevelsIdsCleaner>());
}

void StartEventLevelsCleaner(ContextBase& context) {
    // Runs after the cleaner and the four services it gets are bound. The events and the storage
    // are dereferenced at once, so a missing one would already do harm here.
    context.GetInstance<EventLevelsIdsCleaner>()->Init(
        *context.GetInstance<LevelEvents>(), context.GetInstance<LevelStrategyRegistry>(),
        context.GetInstance<AssetsManager>(), *context.GetInstance<savedata::SaveDataStorage>());
}

}  // namespace vellicor::levels
