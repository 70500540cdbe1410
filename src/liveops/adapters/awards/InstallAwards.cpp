/*
 * Binds the awards and the achievements in the context and starts them later, once the services
 * that they take from it are there. InstallAwardsClasses registers the asset classes that the two
 * Start functions load, so it has to come before them. Achievements build on the awards, because
 * their Initialize fetches the bound AwardsManager.
 */
#include "liveops/adapters/awards/InstallAwards.h"

#include "core/data/IDataProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/awards/AchievementsWrapper.h"
#include "liveops/adapters/awards/AwardsScreen.h"
#include "liveops/adapters/awards/AwardsWrapper.h"
#include "liveops/awards/achievements/AchievementsClock.h"
#include "liveops/awards/ui/InstallAwardsUi.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "savedata/player/SaveDataStorage.h"

namespace vellicor::adapters {

using awards::AwardsManagerSettings;

void InstallAwardsClasses() {
    App().GetAssets().Registry().Add<AwardsManagerSettings, AchievementIds>();
    awards::InstallAwardsUiClasses();
}

void InstallAwards(ContextBase& context) {
    const auto wrapper = std::make_shared<AwardsWrapper>();
    context.Bind<AwardsWrapper>(wrapper);
    // The wrapper owns the manager, and it is bound under its own class too, so those who ask for
    // it get the one that StartAwards initializes.
    context.Bind<awards::AwardsManager>(wrapper->Manager);
    context.Bind<app::IAwardsScreen>(std::make_shared<AwardsScreen>(wrapper->Manager));
}

// The data provider and the save storage are both needed: the migration reads the awards from the
// first and its own flag from the second.
void StartAwards(ContextBase& context) {
    context.GetInstance<AwardsWrapper>()->Init(
        {.DataProvider = context.GetInstance<IDataProvider>(),
         .JexoAppController = context.GetInstance<platform::IJexoAppController>(),
         .Network = context.GetInstance<net::ENetwork>(),
         .LocalizationController = context.GetInstance<presentation::LocalizationController>(),
         .AbController = context.GetInstance<platform::IJexoAbController>(),
         .LocalStorage = context.GetInstance<storage::LocalStorage>()},
        App().GetAssets().Get<AwardsManagerSettings>(AwardsManagerSettings::Shipped),
        *context.GetInstance<savedata::SaveDataStorage>());
}

void InstallAchievements(ContextBase& context) {
    // The clock is made at once, so the local storage and the app controller must be bound before
    // this.
    context.Bind<awards::AchievementsClock>(std::make_shared<awards::AchievementsClock>(
        *context.GetInstance<storage::LocalStorage>(), context.GetInstance<platform::IJexoAppController>()));
    // The game asks for the interface, but StartAchievements asks for the class itself, so the
    // wrapper has to be found under both.
    context.BindWithImplementation<app::IAchievementsWrapper>(std::make_shared<AchievementsWrapper>());
}

void StartAchievements(ContextBase& context) {
    context.GetInstance<AchievementsWrapper>()->Initialize(
        context, *App().GetAssets().Get<AchievementIds>(AchievementIds::Shipped));
}

}  // namespace vellicor::adapters
