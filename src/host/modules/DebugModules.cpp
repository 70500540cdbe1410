#include "host/modules/DebugModules.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"

namespace vellicor::host {

AppUtilsModule::AppUtilsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    // Version 1.2.3 has the code 10203.
    Method("GetVersionCode", [] {
        int major = 0, minor = 0, patch = 0;
        const bool isNumbered = std::sscanf(App().Options().Version.c_str(), "%4d.%2d.%2d", &major, &minor, &patch) > 0;
        return int32_t{isNumbered ? major * 10000 + minor * 100 + patch : -1};
    });
    Method("ClearData", [this] { ClearData(); });
    // The desktop has no attribution service, so the id is empty.
    Method("GetAdjustIdAsync", [this](const std::string& receiver, const std::string& method, int64_t) {
        ToGame().Send(receiver + '.' + method);
    });
}

// The next start is a new installation. Purchases and the games service belong to the player's account, and stay.
void AppUtilsModule::ClearData() {
    // remove_all deletes a link and leaves its target alone.
    std::filesystem::remove_all(ApplicationUtils::PersistentDirectory());
    std::filesystem::remove_all(ApplicationUtils::AssetsDirectory());
    DeviceState& state = _device->State();
    state.UserId.clear();
    state.AppId.clear();
    state.Sessions = 0;
    _device->SaveState();
}

CpuUtilsModule::CpuUtilsModule() {
    Method("getCpuUsage", [this] { return Measure(); });
}

int32_t CpuUtilsModule::Measure() {
    constexpr double ShortestSample = 0.25;  // seconds; a shorter one says nothing
    const auto now = std::chrono::steady_clock::now();
    const double seconds = std::chrono::duration<double>(now - _measuredAt).count();
    if (seconds < ShortestSample) return _percent;
    const double available = seconds * CLOCKS_PER_SEC * std::max(std::thread::hardware_concurrency(), 1u);
    const std::clock_t ticks = std::clock();
    _percent = std::min(static_cast<int32_t>(100 * static_cast<double>(ticks - _usedTicks) / available + 0.5), 100);
    _measuredAt = now;
    _usedTicks = ticks;
    return _percent;
}

RamUtilsModule::RamUtilsModule() {
    Method("getRamUsage", [] {
        int64_t mappedPages = 0, residentPages = 0;
        std::ifstream("/proc/self/statm") >> mappedPages >> residentPages;
        return fmt::format("{} MB", residentPages * sysconf(_SC_PAGESIZE) >> 20);
    });
}

CrashlyticsUtilsModule::CrashlyticsUtilsModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    // No watchdog waits for the stall here, so a second is enough to show it.
    Method("Anr", [this](int32_t) {
        _device->Crashes().Write("Test ANR: the main thread does not respond");
        if (!App().Options().Headless) std::this_thread::sleep_for(std::chrono::seconds(1));
    });
}

}  // namespace vellicor::host
