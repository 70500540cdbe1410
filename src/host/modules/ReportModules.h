#pragma once

#include "host/DeviceModule.h"

// What the maker of a phone game would receive goes into local logs.
namespace vellicor::host {

class AnalyticsModule : public DeviceModule {
public:
    explicit AnalyticsModule(std::shared_ptr<Device> device);

private:
    std::mutex _mutex;  // events come from any thread
    std::map<std::string, std::string> _properties;
};

class MetricsModule : public DeviceModule {
public:
    explicit MetricsModule(std::shared_ptr<Device> device);
};

class CrashlyticsModule : public DeviceModule {
public:
    explicit CrashlyticsModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
