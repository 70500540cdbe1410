#pragma once

#include "app/ads/IAdsVellicorManager.h"

namespace vellicor::app {

// Adverts as the device has them, for those who ask for a reward. There are no banners, and nothing comes up unasked.
class DeviceAds : public IAdsVellicorManager {
public:
    bool IsRewardedShown() override { return _isRewardedShown; }
    void ShowRewarded(const std::string& placement, RewardCallback callback) override;

private:
    void OnState(platform::AdState state, const RewardCallback& callback);

    bool _isRewardedShown = false;
};

}  // namespace vellicor::app
