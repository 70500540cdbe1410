/*
 * Serves tunable values from the platform's configuration controller, asking for each by the name
 * of its key; both reads go through the controller that Initialize fetches, so that call must come
 * first.
 */
#include "app/config/IAbParams.h"

#include "core/di/ProjectContext.h"
#include "platform/config/IConfigController.h"

namespace vellicor::app {

void ConfigAbParams::Initialize() {
    if (_config) return;
    _config = ProjectContext::GetInstance<platform::IConfigController>();
    _config->ConfigUpdated.Add(this, &ConfigAbParams::OnConfigUpdated);
    // Listeners are told at once, without waiting for the controller's next change.
    ConfigUpdated();
}

bool ConfigAbParams::Read(ConfigValue key, const ValueType& type, void* value) {
    return _config->Read(EnumName(key), type, value);
}

bool ConfigAbParams::ReadMerged(ConfigValue key, const ValueType& type, const void* defaultValue, void* value) {
    return _config->ReadMerged(EnumName(key), type, defaultValue, value);
}

}  // namespace vellicor::app
