/*
 * Keeps the current source of tunable values and passes its change events on to the controller's
 * own listeners. OnInitialize builds the defaults and an unstarted remote source, which
 * InitAbParams starts later. Every change of source goes through SetAbParams, so the subscription
 * moves along with it.
 */
#include "app/config/VellicorAbController.h"

#include "app/common/OptionalService.h"
#include "app/migration/InstallVersionController.h"
#include "core/di/ProjectContext.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::app {

ServiceTypes VellicorAbController::Dependencies() const {
    return Needs<InstallVersionController, platform::IJexoAppController, platform::IConfigController>();
}

void VellicorAbController::OnInitialize() {
    // The source comes first: the groups may arrive within the base's call, and the start then goes on at once.
    _defaultValueProvider.emplace(ConfigPlatform::Android,
                                  ProjectContext::GetInstance<InstallVersionController>()->InstallVersion());
    SetAbParams(std::make_shared<ConfigAbParams>(*_defaultValueProvider));
    JexoAbController::OnInitialize();
}

void VellicorAbController::SetAbParams(std::shared_ptr<IAbParams> source) {
    // Setting the same source again neither subscribes twice nor wakes the listeners.
    if (source == _abParams) return;
    // Others may still hold the old source, whose events must no longer reach this controller.
    if (_abParams) _abParams->ConfigUpdated.Remove(this, &VellicorAbController::OnConfigUpdated);
    _abParams = std::move(source);
    _abParams->ConfigUpdated.Add(this, &VellicorAbController::OnConfigUpdated);
    ConfigUpdated();
}

void VellicorAbController::ResetAbParams() {
    auto source = std::make_shared<ConfigAbParams>(_defaultValueProvider.value());
    // Started before the switch, because SetAbParams wakes listeners that may read at once.
    source->Initialize();
    SetAbParams(std::move(source));
}

void VellicorAbController::AttemptTryRestorePreviousState(const std::shared_ptr<IAbParams>& defaultAbParams) {
    std::shared_ptr<IAbParams> restored;
    // With nothing restored, the current source stays.
    if (OptionalService<IAbParamsOverrider>().TryRestorePreviousState(defaultAbParams, restored)) SetAbParams(restored);
}

}  // namespace vellicor::app
