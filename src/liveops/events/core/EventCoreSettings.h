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

// The place for settings of the avatars that events give. There are none so far, so it is always valid.
class EventCoreSettingsAvatarsScriptable : public Asset {
public:
    static constexpr const char* Shipped = "events/Avatars";

    static void Describe(auto& fields) { fields.template Class<EventCoreSettingsAvatarsScriptable, Asset>(); }

    bool IsValid(std::string& error) const {
        error.clear();
        return true;
    }
};

class EventCoreSettingsSceneScriptable;
class EventCoreSettingsUiScriptable;

struct EventCoreSettingsScriptable {
    std::shared_ptr<EventCoreSettingsNetworkScriptable> Network;
    std::shared_ptr<EventCoreSettingsSceneScriptable> Scene;
    std::shared_ptr<EventCoreSettingsUiScriptable> Ui;
    std::shared_ptr<EventCoreSettingsAvatarsScriptable> Avatars;  // may be null
};

}  // namespace vellicor::events
