#pragma once

#include "host/Device.h"
#include "host/NativeModule.h"

namespace vellicor::host {

// A native module of the desktop device.
class DeviceModule : public NativeModule {
protected:
    explicit DeviceModule(std::shared_ptr<Device> device) : _device(std::move(device)) {
        Method("GetModuleVersion", [] { return std::string("4.20.1"); });
    }
    Messages& ToGame() { return _device->ToGame(); }

    std::shared_ptr<Device> _device;
};

}  // namespace vellicor::host
