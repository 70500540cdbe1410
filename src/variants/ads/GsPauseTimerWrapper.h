#pragma once

#include "app/ads/interstitials/ProgressInterTimer.h"
#include "app/time/Timers.h"

namespace vellicor::app {
class IApplicationPauseProvider;
}

namespace vellicor::variants {

// Measures the pause between two interstitials in seconds during which the game was not in the background.
class PauseProgressInterTimer : public Object, public app::IProgressInterTimer {
public:
    static std::shared_ptr<PauseProgressInterTimer> Start(app::AdsVellicorManager& ads,
                                                          app::IApplicationPauseProvider& pauseProvider);

    void ResetStartTime() override { _seconds = 0; }
    bool IsSmartDelayPassed(int levelIndex) override;

private:
    void OnPauseStatusChanged(bool isPaused) { _isPaused = isPaused; }
    void OnSecond() { _seconds += _isPaused ? 0 : 1; }

    Ref<app::AdsVellicorManager> _ads;
    const std::shared_ptr<app::SimpleTimer> _ticks = std::make_shared<app::SimpleTimer>(1);
    int _seconds = 0;
    bool _isPaused = false;
};

// Gives the adverts that timer, if the feature is on at the start.
class GsPauseTimerWrapper : public app::IGsPauseTimerWrapper {
public:
    void Initialize(app::AdsVellicorManager& ads, app::IApplicationPauseProvider& pauseProvider);
    std::shared_ptr<app::IProgressInterTimer> ProgressInterTimer() override { return _timer; }

private:
    std::shared_ptr<PauseProgressInterTimer> _timer;
};

}  // namespace vellicor::variants
