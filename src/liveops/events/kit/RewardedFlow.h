#pragma once

#include <cstdint>
#include <functional>

#include "engine/Object.h"

namespace vellicor::engagement {
class RewardedManager;
}

namespace vellicor::events {

class KitEvent;

// The flow credits the amount itself, as soon as the video has been watched. These callbacks only show it.
struct RewardedRequest {
    bool NeedPopup = true;
    bool IsAdsEnabled = true;                          // false treats the player like one without adverts
    std::function<void(uint32_t amount)> AdsComplete;  // just before the amount is credited
    std::function<void(uint32_t amount)> OnGotReward;  // when the video and its popup have gone
};

// Sells an event's currency for a video. A player without adverts is offered a level of the main game instead.
class RewardedFlow {
public:
    explicit RewardedFlow(Ref<engagement::RewardedManager> manager) : _manager(std::move(manager)) {}

    bool IsEnabled() const { return static_cast<bool>(_manager); }
    bool IsNoAds() const { return _isNoAds; }
    void SetNoAds(bool isNoAds) { _isNoAds = isNoAds && IsEnabled(); }

    void GetReward(KitEvent& event, RewardedRequest request) const;

private:
    Ref<engagement::RewardedManager> _manager;
    bool _isNoAds = false;
};

}  // namespace vellicor::events
