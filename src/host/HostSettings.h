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
    static constexpr double LateSeconds = 5;  // how long a late answer takes

    // What becomes of an interstitial or a rewarded video that is ready.
    enum class AdvertAnswer : int32_t {
        Played,       // until it ends or the user closes it
        ClosedEarly,  // half-way
        Refused,      // the call to show it fails
        Failed,       // it is accepted, and fails before it appears
        Broken,       // it fails half-way
        Repeated,     // its end is reported twice
        Late,
        Never,  // it is accepted, and nothing follows
    };

    // What becomes of a purchase. No money is ever paid.
    enum class PurchaseAnswer : int32_t {
        Ask,  // the store's sheet lets the user buy or cancel
        Bought,
        Cancelled,
        Failed,
        Refused,  // there is no billing on the device
        Pending,  // the payment waits, and has arrived at the next start
        Late,
        Never,
    };

    // A kind that is off never has an advert ready, and the game goes on without.
    struct AdsSettings {
        bool Banners = false;
        bool Interstitials = false;
        bool RewardedVideos = true;
        bool CrossPromotion = false;
        AdvertAnswer Answer = AdvertAnswer::Played;
        float Seconds = 3;  // that an advert plays

        static void Describe(auto& fields) {
            fields.template Class<AdsSettings>();
            fields("Banners", &AdsSettings::Banners, Public);
            fields("Interstitials", &AdsSettings::Interstitials, Public);
            fields("RewardedVideos", &AdsSettings::RewardedVideos, Public);
            fields("CrossPromotion", &AdsSettings::CrossPromotion, Public);
            fields("Answer", &AdsSettings::Answer, Public);
            fields("Seconds", &AdsSettings::Seconds, Public);
        }
    };

    bool Online = true;          // whether the device says that it has a connection
    int64_t FreeDiskBytes = -1;  // what the device says; -1 for the truth
    bool Consent = true;
    platform::JexoRegion Region = platform::JexoRegion::Other;
    bool Notifications = true;  // whether the user allows them when asked
    bool DarkMode = false;
    std::string StorePage;  // the address of an application's page in the store, up to the application's id
    PurchaseAnswer Purchases = PurchaseAnswer::Ask;
    AdsSettings Ads;
    std::map<std::string, std::string> AbGroups;  // test to group
    GamesSettings Games;

    // Applies a patch in the form of the settings file. Throws JsonError for an unknown key or an unfitting value.
    void Change(const JsonValue& patch);

    static void Describe(auto& fields) {
        fields.template Class<HostSettings>();
        fields("Online", &HostSettings::Online, Public);
        fields("FreeDiskBytes", &HostSettings::FreeDiskBytes, Public);
        fields("Consent", &HostSettings::Consent, Public);
        fields("Region", &HostSettings::Region, Public);
        fields("Notifications", &HostSettings::Notifications, Public);
        fields("DarkMode", &HostSettings::DarkMode, Public);
        fields("StorePage", &HostSettings::StorePage, Public);
        fields("Purchases", &HostSettings::Purchases, Public);
        fields("Ads", &HostSettings::Ads, Public);
        fields("AbGroups", &HostSettings::AbGroups, Public);
        fields("Games", &HostSettings::Games, Public);
    }
};

}  // namespace vellicor::host
