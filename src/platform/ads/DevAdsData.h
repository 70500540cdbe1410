/*
 * Holds the developer's switches that stand in for the game's own when the override is on. Once
 * overrides are enabled, the ads manager reads Instance() at each query, so a change there counts
 * at once, while Save() keeps it for the next run.
 */
#pragma once

#include "engine/Describe.h"

namespace vellicor::platform {

// A developer's switches for the ads, kept between runs.
struct DevAdsData {
    bool IsOverrideAdsSettings = false;  // the others count only then
    bool IsBannerEnable = false;
    bool IsInterstitialEnable = false;
    bool IsRewardedEnable = false;
    bool IsCrossPromoEnable = false;

    static DevAdsData& Instance();
    static void Save();

    static void Describe(auto& fields) {
        fields.template Class<DevAdsData>();
        fields("IsOverrideAdsSettings", &DevAdsData::IsOverrideAdsSettings, Public);
        fields("IsBannerEnable", &DevAdsData::IsBannerEnable, Public);
        fields("IsInterstitialEnable", &DevAdsData::IsInterstitialEnable, Public);
        fields("IsRewardedEnable", &DevAdsData::IsRewardedEnable, Public);
        fields("IsCrossPromoEnable", &DevAdsData::IsCrossPromoEnable, Public);
    }
};

}  // namespace vellicor::platform
