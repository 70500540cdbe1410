#pragma once

#include "engine/DateTime.h"
#include "engine/Object.h"

namespace vellicor::app {

class AdsVellicorManager;

// Measures the pause between two interstitials within a level.
class IProgressInterTimer {
public:
    virtual ~IProgressInterTimer() = default;
    virtual void ResetStartTime() = 0;
    virtual bool IsSmartDelayPassed(int levelIndex) = 0;
};

// Counts by the device's clock, also while the game is in the background.
class ProgressInterTimerDefault : public IProgressInterTimer {
public:
    explicit ProgressInterTimerDefault(AdsVellicorManager* adsManager);

    void ResetStartTime() override { _startTimeToCountDelay = DateTime::Now(); }
    bool IsSmartDelayPassed(int levelIndex) override;

private:
    Ref<AdsVellicorManager> _adsManager;
    DateTime _startTimeToCountDelay;
};

// Supplies another timer. It is asked once, when the device's adverts are ready; null stands for the default timer.
class IGsPauseTimerWrapper : public Object {
public:
    virtual std::shared_ptr<IProgressInterTimer> ProgressInterTimer() { return nullptr; }
};

}  // namespace vellicor::app
