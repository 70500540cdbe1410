#pragma once

#include <functional>

#include "engine/Event.h"
#include "platform/ads/IAdsManager.h"
#include "ui/cards/wallets/IRewardedManager.h"

namespace vellicor::app {

// The moments at which the game offers room for an interstitial.
enum class InterstitialKind { GameStart, GameExit, GameFinish, Progress };

using ui::cards::RewardedAdditionalData;
using ui::cards::RewardedState;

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
    virtual void ShowInterstitial(InterstitialKind, const std::string& screenId, Action onComplete) {
        Call(onComplete);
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
    virtual void ShowRateDialog() {}
};

}  // namespace vellicor::app
