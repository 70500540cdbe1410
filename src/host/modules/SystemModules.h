#pragma once

#include "host/DeviceModule.h"

// The small services of the device's own system.
namespace vellicor::host {

class IdModule : public DeviceModule {
public:
    explicit IdModule(std::shared_ptr<Device> device);
};

class StabilityModule : public DeviceModule {
public:
    explicit StabilityModule(std::shared_ptr<Device> device);
};

class RateModule : public DeviceModule {
public:
    explicit RateModule(std::shared_ptr<Device> device);
};

class AppUpdateModule : public DeviceModule {
public:
    explicit AppUpdateModule(std::shared_ptr<Device> device);
};

class EnginePluginModule : public DeviceModule {
public:
    explicit EnginePluginModule(std::shared_ptr<Device> device);
};

// Takes the game's message handler.
class WrapperModule : public DeviceModule {
public:
    explicit WrapperModule(std::shared_ptr<Device> device);
};

// How much memory there is.
class MemoryModule : public NativeModule {
public:
    MemoryModule();
};

// The constants of the build.
class BuildConfig : public NativeModule {
public:
    BuildConfig();
};

}  // namespace vellicor::host
