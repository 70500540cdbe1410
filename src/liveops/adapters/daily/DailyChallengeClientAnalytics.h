#pragma once

#include "liveops/daily/DailyChallengeController.h"
#include "screens/win/IDailyChallengeClientAnalytics.h"

namespace vellicor::adapters {

// The game shows daily levels on its own win screen, so it sends the module's event for that screen.
class DailyChallengeClientAnalytics : public screens::IDailyChallengeClientAnalytics {
public:
    explicit DailyChallengeClientAnalytics(Ref<daily::DailyChallengeController> controller)
        : _controller(std::move(controller)) {}

    static std::string GetPlacement(daily::PlayClickSource source);
    void SendWinScreen() override;

private:
    Ref<daily::DailyChallengeController> _controller;
};

}  // namespace vellicor::adapters
