/*
 * Sends the game its configuration and its A/B groups, each as one event in answer to its init
 * call.
 */
#include "host/modules/ContentModules.h"

#include "engine/Application.h"

namespace vellicor::host {

ConfigModule::ConfigModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("ConfigInit", [this] {
        JsonValue document = _device->Configuration();
        document["config_app_version"] = App().Options().Version;
        JsonValue message;
        // The document goes in as text, so the receiver has to parse the message and then this
        // string.
        message["config"] = document.ToText();
        ToGame().SendJson("EConfigReceived", message);
    });
}

AbModule::AbModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("AbTestInit",
           [this] { ToGame().SendJson("EABTestUpdated", JsonValue::From(_device->Settings().AbGroups)); });
}

}  // namespace vellicor::host
