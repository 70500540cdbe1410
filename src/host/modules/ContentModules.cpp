#include "host/modules/ContentModules.h"

#include "engine/Application.h"
#include "engine/Log.h"

namespace vellicor::host {

namespace {

// Without a readable one the game has its defaults.
JsonValue ReadDocument() {
    std::optional<JsonValue> document = JsonValue::TryParse(Device::Asset("host/configuration.json", "{}"));
    if (document && document->IsObject()) return *document;
    LogError("host/configuration.json is no JSON object");
    return JsonValue::Object();
}

}  // namespace

ConfigModule::ConfigModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("ConfigInit", [this] {
        JsonValue document = ReadDocument();
        document["config_app_version"] = App().Options().Version;
        JsonValue message;
        message["config"] = document.ToText();
        ToGame().SendJson("EConfigReceived", message);
    });
}

AbModule::AbModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("AbTestInit",
           [this] { ToGame().SendJson("EABTestUpdated", JsonValue::From(_device->Settings().AbGroups)); });
}

}  // namespace vellicor::host
