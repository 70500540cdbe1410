#include "levels/InstallLevels.h"

#include "app/common/OptionalService.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/deck/ISoftPieces.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/assets/AssetsManager.h"
#include "levels/assets/CrashLevelReloader.h"
#include "levels/catalogue/Orvil.h"
#include "levels/catalogue/OrvilBuiltInResources.h"
#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/flow/GamePlayController.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "levels/flow/LevelStrategies.h"
#include "levels/flow/LevelStrategyRegistry.h"
#include "levels/history/LevelCompleteHistory.h"
#include "levels/model/MainModel.h"
#include "savedata/player/AdditionalLevelsProvider.h"

namespace vellicor::levels {

void InstallLevelClasses() {
    App().GetAssets().Registry().Add<OrvilBuiltInResources, OrvilBuiltInResourcesProvider>();
}

void InstallLevelCatalog(ContextBase& context) {
    OrvilBuiltInResourcesWrapper builtIn(
        App().GetAssets().Get<OrvilBuiltInResourcesProvider>("levels/BuiltInLevelSets"));
    builtIn.Initialize(app::OptionalService<game::ISoftPieces>().IsContourlessEnabled());
    auto orvil = std::make_shared<Orvil>(builtIn.BuiltInResources(), *context.GetInstance<savedata::SaveDataStorage>());
    context.Bind<Orvil>(orvil);
    context.Bind<ILevelCatalog>(orvil);
    context.Bind<savedata::IAdditionalLevelsAdapter>(orvil->BonusCatalog());
    context.Bind<RegularLevelsData>(std::make_shared<RegularLevelsData>(orvil->BuiltInLevelsCount()));
}

void InstallLevels(ContextBase& context) {
    savedata::SaveDataStorage& storage = *context.GetInstance<savedata::SaveDataStorage>();
    auto assetsManager = std::make_shared<AssetsManager>(storage);
    context.Bind<AssetsManager>(assetsManager);
    context.Bind<ILevelAssets>(assetsManager);
    context.Bind<CrashLevelReloader>(std::make_shared<CrashLevelReloader>(storage));
    context.Bind<LevelCompleteHistory>(std::make_shared<LevelCompleteHistory>(storage));
    context.Bind<MainModel>(std::make_shared<MainModel>());
    context.Bind<LevelStartConditionCollection>(std::make_shared<LevelStartConditionCollection>());
    context.Bind<LevelStrategyRegistry>(MakeStrategies());
    context.Bind<ClientEventsCoreLikeWalletProvider>(std::make_shared<ClientEventsCoreLikeWalletProvider>());
    context.Bind<ClientEventsCoreLikeWidgetProvider>(std::make_shared<ClientEventsCoreLikeWidgetProvider>());
    auto gamePlayController = std::make_shared<GamePlayController>();
    context.Bind<GamePlayController>(gamePlayController);
    context.Bind<ILevelOpener>(gamePlayController);
}

void StartLevels(ContextBase& context) {
    context.GetInstance<Orvil>()->Init(context.GetInstance<savedata::AdditionalLevelsProvider>());
    auto assetsManager = context.GetInstance<AssetsManager>();
    assetsManager->Init(context.GetInstance<MainModel>(), context.GetInstance<Orvil>());
    App().GetScenes().Loaded.Add(assetsManager.Get(), &AssetsManager::ReleaseAndRemoveCurrentLevel);
    context.GetInstance<CrashLevelReloader>()->Init(assetsManager);
    context.GetInstance<LevelCompleteHistory>()->Initialize(*context.GetInstance<game::VellicorGameEvents>());
    context.GetInstance<LevelStrategyRegistry>()->Init();
}

}  // namespace vellicor::levels
