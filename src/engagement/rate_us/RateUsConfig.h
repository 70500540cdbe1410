#pragma once

#include <vector>

#include "engine/EnumNames.h"
#include "engine/assets/Asset.h"

namespace vellicor::engagement::rate_us {

enum class RateUsMode : int32_t {
    Native = 0,                           // the platform's review dialog
    CustomRate = 1,                       // a window with yes and no
    FilteredRate = 2,                     // a window that lets only five stars through to the platform
    FilteredRateForFirstPlacement = 3,    // that window the first time, then the platform's dialog
    FilteredRateFromSecondPlacement = 4,  // the other way round
};

// What follows a low rating.
enum class RateUsNoButtonMode : int32_t { Default = 0, OpenZendesk = 1, OpenFeedbackPopup = 2 };

// When and how the player is asked for a rating. The asset holds the defaults for the remote configuration.
class RateUsConfig : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<RateUsConfig, Asset>();
        fields("isEnabled", &RateUsConfig::IsEnabled);
        fields("impressions", &RateUsConfig::Impressions);
        fields("interval", &RateUsConfig::Interval);
        fields("prevLevelCounted", &RateUsConfig::PrevLevelCounted);
        fields("actualLevelError", &RateUsConfig::ActualLevelError);
        fields("prevLevelError", &RateUsConfig::PrevLevelError);
        fields("daysAfterRate", &RateUsConfig::DaysAfterRate);
        fields("daysAfterCrash", &RateUsConfig::DaysAfterCrash);
        fields("daysAfterAnr", &RateUsConfig::DaysAfterAnr);
        fields("mode", &RateUsConfig::Mode);
        fields("noButtonMode", &RateUsConfig::NoButtonMode);
        fields("interSync", &RateUsConfig::InterSync);
        fields("customSortingOrder", &RateUsConfig::CustomSortingOrder);
    }

    bool IsEnabled = true;
    std::vector<int> Impressions;  // the numbers of successes at which the planned prompts are due
    int Interval = 0;              // after the last of them, a prompt is due every so many successes; 0 is never
    int PrevLevelCounted = 0;      // how many older levels the history of failures keeps
    // The most failures on the level last won, and on the older ones together. Below 0 there is no limit.
    int ActualLevelError = -1, PrevLevelError = -1;
    int DaysAfterRate = 0, DaysAfterCrash = 0, DaysAfterAnr = 0;  // no prompt for so long after each of these
    RateUsMode Mode = RateUsMode::Native;
    RateUsNoButtonMode NoButtonMode = RateUsNoButtonMode::Default;
    bool InterSync = false;       // the first planned prompt is skipped after an interstitial
    int CustomSortingOrder = 10;  // 0 keeps the order of the windows' canvas; never read from the remote configuration
};

}  // namespace vellicor::engagement::rate_us
