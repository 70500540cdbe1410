#pragma once

#include "host/DeviceModule.h"

// What the maker's servers would decide about this installation comes from files.
namespace vellicor::host {

// The remote configuration, assets/host/configuration/. It always counts as made for the running version.
class ConfigModule : public DeviceModule {
public:
    explicit ConfigModule(std::shared_ptr<Device> device);
};

// The A/B groups of the settings.
class AbModule : public DeviceModule {
public:
    explicit AbModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
