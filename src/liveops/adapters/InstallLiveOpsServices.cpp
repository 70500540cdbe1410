/*
 * Binds the controllers of the old live events and of the gradual conditions in a context, and
 * starts each in a second step. A Start function fetches from the context what its Install
 * function has bound there, so Install has to run first. InstallLiveOpsServiceClasses registers
 * the class of the settings asset that InstallGradualConditions loads, so it comes before that.
 */
#include "liveops/adapters/InstallLiveOpsServices.h"

#include "core/di/ContextBase.h"
#include "engagement/gradual/GradualConditionsController.h"
#include "engagement/gradual/GradualConditionsSettings.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/adapters/AdapterGradualEmpty.h"
#include "liveops/adapters/LiveOpsProgressCollection.h"
#include "net/brolt/ResourcesProvider.h"
#include "platform/config/IConfigController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::liveops {

using engagement::GradualConditionsController;
using engagement::GradualConditionsSettings;
using engagement::LiveOpsController;

void InstallLiveOpsServiceClasses() {
    App().GetAssets().Registry().Add<GradualConditionsSettings>();
}

void InstallOldLiveEvents(ContextBase& context) {
    context.Bind<LiveOpsController>(std::make_shared<LiveOpsController>());
}

// The progress collection is built over the same preferences that the controller receives, so both
// work on one store.
void StartOldLiveEvents(ContextBase& context) {
    const auto preferences = context.GetInstance<IDataProvider>();
    context.GetInstance<LiveOpsController>()->Initialize(
        {preferences, std::make_shared<LiveOpsProgressCollection>(preferences)});
}

// The settings, storage, resources provider and config controller are fetched here and not at the
// start, so they must be available before this call.
void InstallGradualConditions(ContextBase& context) {
    auto controller = std::make_shared<GradualConditionsController>(engagement::GradualConditionsInitializationData{
        .Settings = App().GetAssets().Get<GradualConditionsSettings>(GradualConditionsSettings::Shipped),
        .GradualAdapter = std::make_shared<AdapterGradualEmpty>(),
        .LocalStorage = context.GetInstance<storage::LocalStorage>(),
        .ResourcesProvider = context.GetInstance<net::ResourcesProvider>(),
        .ConfigController = context.GetInstance<platform::IConfigController>(),
        .ConfigBroltId = "empty"});
    context.Bind<GradualConditionsController>(controller);
}

void StartGradualConditions(ContextBase& context) {
    context.GetInstance<GradualConditionsController>()->Initialize();
}

}  // namespace vellicor::liveops
