#include "host/modules/SystemModules.h"

#include <filesystem>
#include <fstream>
#include <map>

#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "host/Notice.h"
#include "host/modules/VibratorModules.h"

namespace vellicor::host {

IdModule::IdModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("GetZolm", [this] { return _device->State().UserId; });
    Method("SetZolm", [this](const std::string& userId) {
        _device->State().UserId = userId;
        _device->SaveState();
    });
    Method("GetJexoAppId", [this] { return _device->State().AppId; });
    Method("GetInstallationId", [this] { return _device->State().InstallationId; });
    Method("GetAdvertisingId", [this] { return _device->State().AdvertisingId; });
}

StabilityModule::StabilityModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("GetAvailableDiskMemoryBytes", [this] {
        if (const int64_t chosen = _device->Settings().FreeDiskBytes; chosen >= 0) return chosen;
        const std::string& folder = App().Options().DataFolder;
        std::error_code error;
        auto space = std::filesystem::space(folder.empty() ? "/" : folder, error);
        return error ? int64_t{0} : static_cast<int64_t>(space.available);
    });
}

RateModule::RateModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("RateInit", [] {});
    Method("RateDialogShow", [](const std::string&) { return Notice::ShowPage("host/rating"), true; });
}

AppUpdateModule::AppUpdateModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("IsUpdateReadyToInstall", [] { return false; });
    Method("InstallUpdate", [] { return false; });
}

EnginePluginModule::EnginePluginModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("ShowStatusBar", [] {});
    Method("HideStatusBar", [] {});
    Method("isStreamMute", [](int32_t) { return false; });
    Method("getStreamVolume", [](int32_t) { return int32_t{10}; });
    Method("SetPreferredRefreshRate", [](float) {});  // the window keeps 60 frames a second by itself
    Constant("currentActivity", std::make_shared<Activity>());
}

WrapperModule::WrapperModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("SetEngineMessageHandler", [this](const std::string&, const std::shared_ptr<NativeObject>& handler) {
        auto listener = std::dynamic_pointer_cast<platform::INativeMessageHandler>(handler);
        if (!listener) throw NativeCallError("SetEngineMessageHandler needs a message handler");
        ToGame().Connect(listener);
    });
}

MemoryModule::MemoryModule() {
    Method("GetMemoryParams", [] {
        std::ifstream file("/proc/meminfo");  // lines such as "MemTotal:  16384 kB"
        std::map<std::string, int64_t> bytes;
        std::string name, unit;
        for (int64_t amount = 0; file >> name >> amount && std::getline(file, unit);) bytes[name] = amount * 1024;
        JsonValue answer;
        int64_t available = bytes["MemAvailable:"], threshold = bytes["MemTotal:"] / 20;
        answer["available"] = available;
        answer["total"] = bytes["MemTotal:"];
        answer["threshold"] = threshold;
        answer["isLowMemory"] = available < threshold;
        return answer.ToText();
    });
}

BuildConfig::BuildConfig() {
#ifdef NDEBUG
    Constant("DEBUG", false);
#else
    Constant("DEBUG", true);
#endif
}

}  // namespace vellicor::host
