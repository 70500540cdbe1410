#pragma once

#include <map>
#include <string>

#include "core/json/JsonValue.h"
#include "engine/Describe.h"
#include "host/GamesSettings.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::host {

// How the desktop plays a phone: assets/host/settings.json.
struct HostSettings {
    struct AdsSettings {
        bool Interstitials = false;  // off: there is never one ready, and the game goes on without
        bool RewardedVideos = true;
        float Seconds = 3;  // that the placeholder shows

        static void Describe(auto& fields) {
            fields.template Class<AdsSettings>();
            fields("Interstitials", &AdsSettings::Interstitials, Public);
            fields("RewardedVideos", &AdsSettings::RewardedVideos, Public);
            fields("Seconds", &AdsSettings::Seconds, Public);
        }
    };

    bool Online = true;  // whether the device says that it has a connection
    bool Consent = true;
    platform::JexoRegion Region = platform::JexoRegion::Other;
    bool Notifications = true;  // whether the user allows them when asked
    bool DarkMode = false;
    bool Purchases = false;  // whether buying succeeds, without money
    AdsSettings Ads;
    std::map<std::string, std::string> AbGroups;  // test to group
    GamesSettings Games;

    // Applies a patch in the form of the settings file. Throws JsonError for an unknown key or an unfitting value.
    void Change(const JsonValue& patch);

    static void Describe(auto& fields) {
        fields.template Class<HostSettings>();
        fields("Online", &HostSettings::Online, Public);
        fields("Consent", &HostSettings::Consent, Public);
        fields("Region", &HostSettings::Region, Public);
        fields("Notifications", &HostSettings::Notifications, Public);
        fields("DarkMode", &HostSettings::DarkMode, Public);
        fields("Purchases", &HostSettings::Purchases, Public);
        fields("Ads", &HostSettings::Ads, Public);
        fields("AbGroups", &HostSettings::AbGroups, Public);
        fields("Games", &HostSettings::Games, Public);
    }
};

}  // namespace vellicor::host
