#pragma once

#include <map>

#include "app/ads/interstitials/IInterstitial.h"
#include "platform/ads/AdsManager.h"
#include "ui/cards/wallets/IRewardedManager.h"

namespace vellicor::engine {
class Tween;
}

namespace vellicor::app {

class ProgressInter;
class SmartGsInterDelay;

// The game's rules on top of the device's adverts: one switch for all formats, where the banner may stand, which
// interstitial may come, and the way to rewarded videos. Until the device is ready no advert is shown, and every
// request for an interstitial completes at once.
class AdsVellicorManager : public platform::AdsManager {
public:
    static constexpr int RewardedPopupOrder = 2999;
    // An advert that was accepted but has not appeared after so many seconds counts as failed, so that nobody waits for
    // it for ever.
    static constexpr float LongestAdvertStart = 15;

    // `screenSize` is the rectangle of the interface's canvas.
    AdsVellicorManager(AdsServices services, Area screenSize);

    Event<bool> AdsStateUpdated;
    Event<> GameInterShown;
    Event<> OnRewardedPopupShown, OnRewardedPopupClosed;

    bool IsAdsEnabled() const { return IsBannerEnable() && IsInterstitialEnable() && IsRewardedEnable(); }
    // Rewarded videos stay on where a feature needs them even without adverts.
    void UpdateAdsState(bool adsEnabled);

    // ---- The banner. It always stands at the bottom, whatever position is asked for. ----
    using AdsManager::ShowBanner;
    void ShowBanner(platform::JexoBannerPosition position, const std::string& placement) override;
    // While an interstitial plays, the request waits for its end.
    void ShowBannerGameScreen(platform::JexoBannerPosition position, const std::string& placement);
    float BannerTopViewportPosition();  // the banner's height, as a fraction of the screen's

    // ---- Interstitials ----
    using AdsManager::ShowInterstitial;
    // The completion runs once: when the advert is over, or at once when there is none or the request fails.
    template <class Kind>
    void ShowInterstitial(const std::string& screenId, Action onComplete) {
        for (const auto& interstitial : _interstitials) {
            if (!dynamic_cast<Kind*>(interstitial.get())) continue;
            auto show = [&](Action onOver) { ChooseShowLogic()->Show(*interstitial, screenId, std::move(onOver)); };
            return RunToItsEnd(show, std::move(onComplete));
        }
        Call(onComplete);
    }
    bool IsInterstitialReady(const std::string& placement) override;
    bool IsProgressInterstitialReady(int levelIndex, const std::string& placement);
    // The highest logic whose condition holds decides. A priority that is taken keeps its logic.
    void AddShowLogic(int priority, std::shared_ptr<IInterstitialShowLogic> logic,
                      std::shared_ptr<IVoidCondition> condition = nullptr);
    void RemoveShowLogic(int priority) { _showLogics.erase(priority); }
    // A level calls these when it starts and when it is disposed.
    void SubscribeProgressInter();
    void UnSubscribeProgressInter();
    int GetSmartDelay(int levelIndex) const;  // seconds

    int LevelsAttempts() const;
    void SetLevelsAttempts(int attempts);

    // ---- Rewarded videos. The banner is hidden for them, and the caller shows it again. ----
    void ShowRewarded(const std::string& placement, ui::cards::RewardCallback callback);

protected:
    void OnNativeModuleInitialized() override;
    void OnInterstitialStateChanged(platform::AdState state) override;
    void OnRewardedStateChanged(platform::AdState state) override;

private:
    struct ShowLogicData {
        std::shared_ptr<IInterstitialShowLogic> Logic;
        std::shared_ptr<IVoidCondition> VoidCondition;  // null always holds
    };

    void InitializeBanners();
    void InitializeInterstitials();
    void OnAdsSettingChanged(bool adsEnabled);
    void OnConfigUpdated();
    void OnInterShown(IInterstitial& interstitial);
    void OnRewardedState(ui::cards::RewardedState state);
    void WatchStart(std::shared_ptr<Tween>& watch, platform::AdState state, Action onTimeout);
    std::shared_ptr<IInterstitialShowLogic> ChooseShowLogic() const;

    AdsServices _services;
    Area _screenSize;
    std::map<int, ShowLogicData, std::greater<>> _showLogics;
    std::vector<std::shared_ptr<IInterstitial>> _interstitials;
    std::shared_ptr<ProgressInter> _progressInter;
    std::shared_ptr<SmartGsInterDelay> _smartGsInterDelay;
    std::shared_ptr<Tween> _interstitialWatch, _rewardedWatch;
    Action _showBannerAfterInterstitial;
    int _openRewardedRequests = 0;
    bool _usesRewardedWithNoAds = false;
};

}  // namespace vellicor::app
