#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "host/Device.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::host {

// The desktop as the phone that the game expects: every native module as a small, honest version behind the same calls
// and messages. assets/host/settings.json says how the device behaves; its folder "device" beside the game's data holds
// what it remembers, and the logs of the game, analytics, metrics, crashes and tickets.
class DesktopHost : public platform::INativeRuntime {
public:
    // Connects the running application; before anything in it calls a native module.
    static std::shared_ptr<DesktopHost> Start();
    static DesktopHost& Running();  // the one started in the running application; throws if there is none

    std::shared_ptr<platform::IAndroidNativeInvoker> FindClass(const std::string& path) override;

    // The game has ended itself to start anew.
    bool IsRestartRequested() const { return _isRestartRequested; }

    Device& GetDevice() { return *_device; }

private:
    DesktopHost();

    std::shared_ptr<Device> _device = std::make_shared<Device>();
    std::map<std::string, std::shared_ptr<platform::IAndroidNativeInvoker>> _classes;
    bool _isRestartRequested = false;
};

}  // namespace vellicor::host
