#pragma once

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/IAdsVellicorManager.h"

namespace vellicor::app {

// The ads manager as a level and its screen see it. Whether the player has adverts is the store's setting, so hints
// are not free just because the device's adverts are not ready yet. What a banner fails at costs the level nothing.
class GameScreenAds : public IAdsVellicorManager {
public:
    GameScreenAds(Ref<AdsVellicorManager> manager, Ref<StoreController> store);

    bool IsAdsEnabled() override;
    bool IsInterstitialShown() override { return _manager->IsInterstitialShown(); }
    bool IsRewardedShown() override { return _manager->IsRewardedShown(); }
    void ShowBannerGameScreen(platform::JexoBannerPosition position, const std::string& placement) override {
        Contain([&] { _manager->ShowBannerGameScreen(position, placement); });
    }
    void HideBanner() override {
        Contain([this] { _manager->HideBanner(); });
    }
    void ShowInterstitial(InterstitialKind kind, const std::string& screenId, Action onComplete) override;
    void ShowRewarded(const std::string& placement, RewardCallback callback) override;
    void SubscribeProgressInter() override { _manager->SubscribeProgressInter(); }
    void UnSubscribeProgressInter() override { _manager->UnSubscribeProgressInter(); }

private:
    Ref<AdsVellicorManager> _manager;
    Ref<StoreController> _store;
};

}  // namespace vellicor::app
