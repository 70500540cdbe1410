#pragma once

#include <memory>
#include <string>

#include "engine/Namespaces.h"
#include "engine/assets/Asset.h"

namespace vellicor::events {

// Where the live-operations service is, and how long to wait for it.
class EventCoreSettingsNetworkScriptable : public Asset {
public:
    static constexpr const char* Shipped = "events/Network";

    static void Describe(auto& fields) {
        using Settings = EventCoreSettingsNetworkScriptable;
        fields.template Class<Settings, Asset>();
        fields("timeoutConfig", &Settings::TimeoutConfig);
        fields("timeoutPackage", &Settings::TimeoutPackage);
        fields("configUrl", &Settings::ConfigUrl);
        fields("cdnUrl", &Settings::CdnUrl);
    }

    int TimeoutConfig = 15;  // seconds; also for the list of content servers
    int TimeoutPackage = 180;
    std::string ConfigUrl, CdnUrl;
};

class EventCoreSettingsSceneScriptable;
class EventCoreSettingsUiScriptable;

struct EventCoreSettingsScriptable {
    std::shared_ptr<EventCoreSettingsNetworkScriptable> Network;
    std::shared_ptr<EventCoreSettingsSceneScriptable> Scene;
    std::shared_ptr<EventCoreSettingsUiScriptable> Ui;
};

}  // namespace vellicor::events
