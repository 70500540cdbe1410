#pragma once

#include "engine/Application.h"
#include "engine/Routine.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::app {

// Calls back once when a rewarded video is ready for a placement; inside the constructor if it is ready already.
class RewardedLoadHandler {
public:
    RewardedLoadHandler(Ref<platform::IAdsManager> ads, std::string placement, Action onLoaded) {
        _wait = App().GetRoutines().Start(WaitForVideo(std::move(ads), std::move(placement), std::move(onLoaded)));
    }
    RewardedLoadHandler(const RewardedLoadHandler&) = delete;
    ~RewardedLoadHandler() { Dispose(); }

    bool IsRewardedReady() const { return _isRewardedReady; }
    void Dispose() { _wait.Stop(); }

private:
    Routine WaitForVideo(Ref<platform::IAdsManager> ads, std::string placement, Action onLoaded) {
        while (!ads->IsRewardedReady(placement)) co_await WaitReal(1);
        _isRewardedReady = true;
        Call(onLoaded);
    }

    RoutineHandle _wait;
    bool _isRewardedReady = false;
};

}  // namespace vellicor::app
