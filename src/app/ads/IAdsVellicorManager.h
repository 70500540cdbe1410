#pragma once

#include <functional>

#include "engine/Event.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::app {

// The moments at which the game offers room for an interstitial.
enum class InterstitialKind { GameStart, GameExit, GameFinish, Progress };

// A rewarded flow on its way; it always ends with FinallyDone or Error.
enum class RewardedState {
    SceneLoaded = 0,
    PopupShown = 1,
    ShownAd = 2,
    CompletedAd = 3,
    ClosedAd = 4,
    ClosedPopup = 5,
    SceneUnloaded = 6,
    FinallyDone = 7,
    Error = 8
};

struct RewardedAdditionalData {
    bool IsFreeKey = false;
    bool IsFreeAfter = false;  // the reward is given although no advert could be shown
};

// State, count, whether nothing but a fallback could be shown, and more about the reward.
using RewardCallback = std::function<void(RewardedState state, int count, const RewardedAdditionalData& data)>;

// Advertising by the game's own rules. Without it nothing is shown and everything goes on at once.
class IAdsVellicorManager : public Object {
public:
    // Whether adverts are part of the game; without them hints are free.
    virtual bool IsAdsEnabled() { return true; }
    virtual bool IsInterstitialShown() { return false; }
    virtual bool IsRewardedShown() { return false; }
    Event<bool> OnAdsStateUpdate;
    Event<> OnRewardedPopupShown;
    Event<> OnRewardedPopupClosed;

    virtual void ShowBannerGameScreen(platform::JexoBannerPosition, const std::string& placement) {}
    virtual void HideBanner() {}
    // The completion runs when the interstitial is over, at once when there is none.
    virtual void ShowInterstitial(InterstitialKind, const std::string& screenId, std::function<void()> onComplete) {
        if (onComplete) onComplete();
    }
    virtual void ShowRewarded(const std::string& placement, RewardCallback callback) {
        if (!callback) return;
        for (auto state : {RewardedState::ShownAd, RewardedState::CompletedAd, RewardedState::ClosedAd,
                           RewardedState::FinallyDone}) {
            callback(state, 1, {});
        }
    }
    // Connects the interstitial between stages to what brings it up.
    virtual void SubscribeProgressInter() {}
    virtual void UnSubscribeProgressInter() {}
};

// When to ask the player for a rating. Without it nobody asks.
class IRateUsWrapper : public Object {
public:
    virtual void RegisterSuccessEvent() {}
    virtual bool NeedShowRateUs() { return false; }
};

}  // namespace vellicor::app
