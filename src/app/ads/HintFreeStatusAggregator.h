#pragma once

#include "app/common/Constants.h"
#include "app/common/PriorityRegistry.h"
#include "engagement/rewarded/RewardedManager.h"

namespace vellicor::app {

// Tells the rewarded manager whether a hint is given without a video.
class IHintFreeStatusProvider {
public:
    virtual ~IHintFreeStatusProvider() = default;
    virtual void SetFreeStatus(engagement::RewardedManager& rewardedManager, bool isFree) = 0;
};

class DefaultHintFreeStatusProvider : public IHintFreeStatusProvider {
public:
    void SetFreeStatus(engagement::RewardedManager& rewardedManager, bool isFree) override {
        rewardedManager.SetFreeStatus(Constants::AdsPlacements::GameHintRewarded, isFree);
    }
};

// Hints are free for a player without adverts, unless a feature that sells them takes over: only the provider with the
// highest priority is told.
class HintFreeStatusAggregator : public Object {
public:
    struct Priority {
        static constexpr int Default = 0, HintOffer = 1, IapEconomy = 2;
    };

    // A priority that is taken keeps its provider, and a negative one never counts.
    void AddProvider(int priority, std::shared_ptr<IHintFreeStatusProvider> provider) {
        if (priority < 0 || !_providers.Add(priority, std::move(provider))) return;
        if (_lastRewardedManager) SetFreeStatus(*_lastRewardedManager, _lastIsFree);
    }

    void SetFreeStatus(engagement::RewardedManager& rewardedManager, bool isFree) {
        _lastRewardedManager = &rewardedManager;
        _lastIsFree = isFree;
        if (auto provider = _providers.Highest()) return provider->SetFreeStatus(rewardedManager, isFree);
        DefaultHintFreeStatusProvider().SetFreeStatus(rewardedManager, isFree);
    }

private:
    PriorityRegistry<IHintFreeStatusProvider, TakenPriority::FirstStays, int> _providers;
    Ref<engagement::RewardedManager> _lastRewardedManager;  // null until the first status
    bool _lastIsFree = false;
};

}  // namespace vellicor::app
