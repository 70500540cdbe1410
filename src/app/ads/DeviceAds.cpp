/*
 * Passes a request for a rewarded video on to the device's ads manager and translates the advert
 * states it reports into the reward states the caller knows. Without an initialized manager the
 * caller gets an error at once.
 */
#include "app/ads/DeviceAds.h"

#include "core/di/ProjectContext.h"

namespace vellicor::app {

void DeviceAds::ShowRewarded(const std::string& placement, RewardCallback callback) {
    // An empty callback is replaced here, so that OnState can call it without a check.
    if (!callback) callback = [](RewardedState, int, const RewardedAdditionalData&) {};
    Ref<platform::IAdsManager> ads = ProjectContext::TryGetInstance<platform::IAdsManager>();
    if (!ads || !ads->IsInitialized()) {
        callback(RewardedState::Error, 0, {});
        return;
    }
    ads->SetRewardedEnable(true);
    auto me = Shared(this);
    ads->ShowRewardedVideo(placement, [me, callback](platform::AdState state) { me->OnState(state, callback); });
}

void DeviceAds::OnState(platform::AdState state, const RewardCallback& callback) {
    switch (state) {
        case platform::AdState::shown:
            _isRewardedShown = true;
            callback(RewardedState::ShownAd, 1, {});
            break;
        case platform::AdState::completed:
            callback(RewardedState::CompletedAd, 1, {});
            break;
        case platform::AdState::closed:
            _isRewardedShown = false;
            // The end of a video is told in two steps, with FinallyDone last. A request that ends
            // in noads gets a single Error with count 0 instead.
            callback(RewardedState::ClosedAd, 1, {});
            callback(RewardedState::FinallyDone, 1, {});
            break;
        case platform::AdState::noads:
            callback(RewardedState::Error, 0, {});
            break;
        default:
            break;
    }
}

}  // namespace vellicor::app
