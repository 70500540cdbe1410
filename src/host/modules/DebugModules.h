#pragma once

#include <chrono>
#include <ctime>

#include "host/DeviceModule.h"

// The classes that only the debug menu calls.
namespace vellicor::host {

class AppUtilsModule : public DeviceModule {
public:
    static constexpr const char* ClassName = "com.talvenor.pirk.AppUtils";
    explicit AppUtilsModule(std::shared_ptr<Device> device);

private:
    void ClearData();
};

// Tells the process's share of all processors since the previous call. The first answer covers the run so far.
class CpuUtilsModule : public NativeModule {
public:
    static constexpr const char* ClassName = "com.talvenor.pirk.CpuUtils";
    CpuUtilsModule();

private:
    int32_t Measure();

    std::chrono::steady_clock::time_point _measuredAt = std::chrono::steady_clock::now();
    std::clock_t _usedTicks = std::clock();
    int32_t _percent = -1;
};

class RamUtilsModule : public NativeModule {
public:
    static constexpr const char* ClassName = "com.talvenor.pirk.RamUtils";
    RamUtilsModule();
};

class CrashlyticsUtilsModule : public DeviceModule {
public:
    static constexpr const char* ClassName = "com.talvenor.pirk.CrashlyticsUtils";
    explicit CrashlyticsUtilsModule(std::shared_ptr<Device> device);
};

}  // namespace vellicor::host
