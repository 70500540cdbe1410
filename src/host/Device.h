#pragma once

#include "host/DeviceState.h"
#include "host/HostSettings.h"
#include "host/LocalLog.h"
#include "host/Messages.h"

namespace vellicor::host {

// What the native modules of the desktop share: settings, memory, the way to the game, and the logs. Everything is kept
// in the folder "device" of the application's data.
class Device {
public:
    Device();

    HostSettings& Settings() { return _settings; }
    void ChangeSettings(const JsonValue& patch);           // also tells the game of a changed connection
    JsonValue& Configuration() { return _configuration; }  // the files of assets/host/configuration/, put together
    DeviceState& State() { return _state; }
    void SaveState();
    Messages& ToGame() { return *_messages; }
    std::string PathOf(const char* file) const;  // empty if the application has no data folder

    // The text of a shipped file, or what stands in for it.
    static std::string Asset(const std::string& path, const std::string& otherwise);

    LocalLog& Analytics() { return _analytics; }
    LocalLog& Metrics() { return _metrics; }
    LocalLog& Crashes() { return _crashes; }
    LocalLog& HelpDesk() { return _helpDesk; }

private:
    void ApplyConnection() const;

    std::string _folder;
    HostSettings _settings;
    JsonValue _configuration;
    DeviceState _state;
    std::shared_ptr<Messages> _messages = std::make_shared<Messages>();
    LocalLog _analytics, _metrics, _crashes, _helpDesk;
    std::shared_ptr<LocalLog> _gameLog;  // everything in the application's log
};

}  // namespace vellicor::host
