/*
 * Binds the A/B controller, then the feature table and the tunable values that rest on it.
 * InstallAbController has to run first, since the other two get the controller through the
 * context.
 */
#include "app/config/InstallConfig.h"

#include "app/common/HeldService.h"
#include "app/config/VellicorAbController.h"
#include "app/features/FeatureWrapper.h"
#include "app/migration/InstallVersionController.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"

namespace vellicor::app {

void InstallAbController(ContextBase& context) {
    auto& storage = *context.GetInstance<savedata::SaveDataStorage>();
    // The controller picks its defaults by the install version when it initializes, so this
    // service must be there.
    context.Bind<InstallVersionController>(std::make_shared<InstallVersionController>(storage));
    context.BindWithImplementation<platform::IJexoAbController>(std::make_shared<VellicorAbController>());
}

void InstallConfigValues(ContextBase& context) {
    auto abController = HeldService<VellicorAbController>(context);
    auto features = std::make_shared<FeatureWrapper>();
    features->Initialize(App().GetAssets().Get<FeatureConfig>(FeatureConfig::Shipped), abController, abController);
    context.Bind<FeatureWrapper>(features);
    // AbParams is null until the controller's OnInitialize has run.
    abController->InitAbParams();
    abController->AttemptTryRestorePreviousState(abController->AbParams());
    // Bound last, so that whoever gets the provider finds the source started and any overrides in
    // place.
    context.Bind<IConfigValueProvider>(abController);
}

void InstallAbGroups(ContextBase& context) {
    context.Bind<AbGroupsWrapper>(std::make_shared<AbGroupsWrapper>(HeldService<VellicorAbController>(context)));
}

}  // namespace vellicor::app
