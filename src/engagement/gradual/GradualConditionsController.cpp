/*
 * Is the entry point to gradual conditions and decides whether they apply at all. The constructor
 * checks its data and builds the configuration controller and the manager, and Initialize then
 * reads the switch and loads the configuration if it is on. Until both have succeeded, no personal
 * controllers are given out and events count as unlocked.
 */
#include "engagement/gradual/GradualConditionsController.h"

#include <stdexcept>

#include "core/utils/ApplicationUtils.h"
#include "engagement/gradual/GradualConditionsPersonalControllersManager.h"
#include "net/brolt/ResourcesProvider.h"
#include "platform/config/IConfigController.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::engagement {

namespace {

void CheckGradualData(const GradualConditionsInitializationData& data) {
    // The null test has to precede the call to Check below, which goes through the same pointer.
    if (!data.Settings) throw std::invalid_argument("settings is null");
    if (auto error = data.Settings->Check(); !error.empty())
        throw std::invalid_argument("Settings is invalid: " + error);
    if (!data.GradualAdapter) throw std::invalid_argument("gradualAdapter is null");
    if (!data.LocalStorage) throw std::invalid_argument("localStorage is null");
    if (!data.ResourcesProvider) throw std::invalid_argument("resourcesProvider is null");
    if (!data.ConfigController) throw std::invalid_argument("configController is null");
    if (data.ConfigBroltId.empty()) throw std::invalid_argument("ConfigBroltId cannot be null or empty.");
}

}  // namespace

GradualConditionsController::GradualConditionsController(GradualConditionsInitializationData data)
    : _data(std::move(data)) {
    // The argument has been moved from by now, so the member is checked, and before anything below
    // uses its pointers.
    CheckGradualData(_data);
    using SaveData = GradualConditionsSaveDataWrapper;
    // The configuration controller and the manager share this one wrapper, so they work on the
    // same saved progress.
    auto saveData = _data.LocalStorage->CreateDataWrapper<SaveData>(
        ApplicationUtils::OpsSaveDirectory() + '/' + SaveData::Directory, SaveData::FileName);
    _config = std::make_shared<GradualConditionsConfigController>(_data.Settings, saveData, _data.ResourcesProvider,
                                                                  _data.GradualAdapter, _data.ConfigBroltId);
    _manager = std::make_shared<GradualConditionsPersonalControllersManager>(saveData, _data.GradualAdapter, _config);
}

void GradualConditionsController::Initialize() {
    const int byDefault = _data.IsEnabledByDefault ? 1 : 0;
    // Only the value 1 switches the feature on; 0, 2 or any other number leaves it off. While it
    // is off, nothing is downloaded.
    _isEnabled = _data.ConfigController->GetConfigValue("gradual_conditions_enabled", byDefault) == 1;
    if (_isEnabled) _config->Initialize();
}

bool GradualConditionsController::IsControllerActive() const {
    // Being enabled is not enough, since every candidate configuration may have been refused.
    return _isEnabled && _config->IsConfigValid();
}

Ref<IGradualPersonalController> GradualConditionsController::TryGetGradualPersonalController(uint32_t submoduleId,
                                                                                             uint32_t eventId) {
    return IsControllerActive() ? _manager->TryGetGradualPersonalController(submoduleId, eventId) : nullptr;
}

bool GradualConditionsController::IsEventUnlockConditionsReached(uint32_t submoduleId, uint32_t eventId) {
    const auto event = TryGetGradualPersonalController(submoduleId, eventId);
    // Without a personal controller there is nothing to wait for, so the event is open. A disabled
    // feature or a missing configuration therefore never locks events.
    return !event || event->IsEventUnlockConditionsReached();
}

std::optional<storage::Bytes> GradualConditionsController::TryGetBytesFromConfig(const std::string& fileName) {
    // Does not ask whether the feature is active, so the cached or built-in package can be read
    // even while it is off.
    return _config->TryGetBytesFromConfig(fileName);
}

}  // namespace vellicor::engagement
