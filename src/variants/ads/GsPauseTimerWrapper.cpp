/*
 * Counts the seconds since the last reset, leaving out those during which the application is
 * paused, and compares them with the delay that the adverts ask for at a level.
 */
#include "variants/ads/GsPauseTimerWrapper.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/features/FeatureExtensions.h"
#include "app/time/IApplicationPauseProvider.h"

namespace vellicor::variants {

std::shared_ptr<PauseProgressInterTimer> PauseProgressInterTimer::Start(app::AdsVellicorManager& ads,
                                                                        app::IApplicationPauseProvider& pauseProvider) {
    // The subscriptions take the shared pointer, which a constructor couldn't yet hand out, hence
    // a factory.
    auto timer = std::make_shared<PauseProgressInterTimer>();
    timer->_ads = &ads;
    pauseProvider.OnApplicationPauseStatusChanged.Add(timer, &PauseProgressInterTimer::OnPauseStatusChanged);
    timer->_ticks->OnTick.Add(timer, &PauseProgressInterTimer::OnSecond);
    timer->_ticks->Start();
    return timer;
}

bool PauseProgressInterTimer::IsSmartDelayPassed(int levelIndex) {
    return _seconds >= _ads->GetSmartDelay(levelIndex);
}

void GsPauseTimerWrapper::Initialize(app::AdsVellicorManager& ads, app::IApplicationPauseProvider& pauseProvider) {
    // With the feature off, ProgressInterTimer() returns null.
    if (app::FeatureExtensions::Disabled(app::Feature::GsPauseTimer)) return;
    _timer = PauseProgressInterTimer::Start(ads, pauseProvider);
}

}  // namespace vellicor::variants
