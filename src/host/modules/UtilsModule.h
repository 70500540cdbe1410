#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// Facts of the device, and how the game was started. An argument that is a link opens the game with it; the others are
// launch parameters, each a name and a value.
class UtilsModule : public DeviceModule {
public:
    UtilsModule(std::shared_ptr<Device> device, std::function<void()> restart);

private:
    void ReadArguments();

    std::string _deeplink;  // pending
    JsonValue _launchParameters = JsonValue::Object();
};

}  // namespace vellicor::host
