/*
 * Builds what the desktop's modules share and keeps the remembered part on disk. Construction
 * reads the settings, the configuration and the state, opens the logs and gives a new installation
 * its ids; later changes to the state last only if SaveState follows. Without a data folder the
 * files' paths are empty, so no state is read back and nothing is written. Malformed JSON is
 * logged and gives way to defaults.
 */
#include "host/Device.h"

#include <fmt/format.h>

#include <filesystem>
#include <random>

#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Links.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"

namespace vellicor::host {

namespace {

std::string MakeFolder() {
    const std::string& data = App().Options().DataFolder;
    if (data.empty()) return {};
    std::string folder = data + "/device";
    RemoveLink(folder);
    Contain([&] { std::filesystem::create_directories(folder); });
    return folder;
}

// Never from the game's chance, which a seed repeats: two installations must differ.
std::string RandomId() {
    std::random_device random;
    // This has the shape of a version 4 UUID: the fixed 4 is the version, the fixed a the variant.
    // The masks hold the groups to 8-4-4-4-12 digits, which leaves 120 random bits.
    return fmt::format("{:08x}-{:04x}-4{:03x}-a{:03x}-{:08x}{:04x}", random(), random() & 0xffff, random() & 0xfff,
                       random() & 0xfff, random(), random() & 0xffff);
}

template <class T>
T ReadOr(const std::string& text, const char* name) {
    try {
        return FromJson<T>(text);
    } catch (const JsonError& error) {
        LogError(std::string(name) + " is unreadable: " + error.what());
        return {};
    }
}

// The game has its defaults for the keys of an unreadable file.
JsonValue ReadConfiguration() {
    JsonValue configuration = JsonValue::Object();
    for (const std::string& path : App().GetAssets().Files("host/configuration")) {
        std::optional<JsonValue> part = JsonValue::TryParse(App().GetAssets().File(path));
        if (part && part->IsObject()) {
            configuration.Patch(*part);
        } else {
            LogError(path + " is no JSON object");
        }
    }
    return configuration;
}

// A device that cannot read its memory begins anew.
DeviceState ReadState(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::exists(path, error)) return {};
    try {
        return FromJson<DeviceState>(TextOf(ReadWholeFile(path)));
    } catch (const std::exception& failure) {
        LogWarning(fmt::format("device/state.json is unreadable: {}", failure.what()));
        // What is in its place is kept, out of the way of the next save.
        std::filesystem::remove_all(path + ".damaged", error);
        // An older damaged copy had to go first, since a rename can't replace a folder with
        // content. At most one copy is kept.
        std::filesystem::rename(path, path + ".damaged", error);
        return {};
    }
}

}  // namespace

std::string Device::Asset(const std::string& path, const std::string& otherwise) {
    return App().GetAssets().HasFile(path) ? App().GetAssets().File(path) : otherwise;
}

std::string Device::PathOf(const char* file) const {
    return _folder.empty() ? "" : _folder + "/" + file;
}

// Members are built in the order of their declaration, not of this list. _folder has to stay the
// first, because PathOf reads it for the files that follow.
Device::Device()
    : _folder(MakeFolder()),
      _settings(ReadOr<HostSettings>(Asset("host/settings.json", "{}"), "host/settings.json")),
      _configuration(ReadConfiguration()),
      _state(ReadState(PathOf("state.json"))),
      _analytics(PathOf("analytics.log")),
      _metrics(PathOf("metrics.log")),
      _crashes(PathOf("crashes.log")),
      _helpDesk(PathOf("helpdesk.log")),
      _gameLog(std::make_shared<LocalLog>(PathOf("game.log"))) {
    // The listener holds the file weakly, so it doesn't keep the file open after the device is
    // gone; it then does nothing.
    App().GetLog().Listen([weak = std::weak_ptr(_gameLog)](const std::string& text, const std::string& trace, LogKind) {
        if (auto log = weak.lock()) log->Write(trace.empty() ? text : text + "\n" + trace);
    });
    if (!_settings.Online) ApplyConnection();
    // An empty AppId marks a new installation. A state that has one but lacks a UserId is saved at
    // once; otherwise the save waits for the end, so that a first start writes the file once.
    if (_state.UserId.empty()) {
        _state.UserId = RandomId();
        if (!_state.AppId.empty()) SaveState();
    }
    if (!_state.AppId.empty()) return;
    _state.AppId = RandomId();
    _state.InstallationId = RandomId();
    _state.AdvertisingId = RandomId();
    _state.InstallDate = DateTime::UtcNow().UnixSeconds() * 1000;
    SaveState();
}

void Device::ChangeSettings(const JsonValue& patch) {
    const bool wasOnline = _settings.Online;
    // Change throws on a bad patch before it assigns anything, so neither the settings nor the
    // connection move then.
    _settings.Change(patch);
    if (_settings.Online != wasOnline) ApplyConnection();
}

void Device::ApplyConnection() const {
    using enum NetworkReachability;
    ApplicationUtils::SetInternetReachability(_settings.Online ? ViaLocalNetwork : NotReachable);
}

void Device::SaveState() {
    if (_folder.empty()) return;
    Contain([&] { WriteWholeFile(PathOf("state.json"), BytesOf(ToJson(_state, true))); });
}

}  // namespace vellicor::host
