#pragma once

#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::app {

enum class AdsSetPlacement { init = 0, store = 1, migration = 2 };

struct AdsEventsSender {
    // Reports whether the player sees adverts, and what has just decided that.
    static void SendAdsStatus(bool hasAds, AdsSetPlacement placement) {
        platform::TalvenorAnalytics::Create("g_ad_status")
            .AddParam("hasAds", hasAds ? 1 : 0)
            .AddParam("placement", placement)
            .Send();
    }
};

}  // namespace vellicor::app
