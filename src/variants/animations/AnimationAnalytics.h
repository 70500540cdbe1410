#pragma once

#include <string>

#include "app/config/params/AnalyticsFlagsParams.h"

namespace vellicor::app {
class IConfigValueProvider;
}

namespace vellicor::variants {

// Reports that an animation was shown in the current level, while one of the analytics flags asks for it.
class AnimationAnalytics {
public:
    using Gate = int app::AnalyticsFlagsParams::*;

    explicit AnimationAnalytics(Gate gate) : _gate(gate) {}

    void ReadGate(app::IConfigValueProvider& configuration);
    void OnAnimationDisplayed(const std::string& type) const;

private:
    Gate _gate;
    bool _isEnabled = false;
};

// Reports a failure of the game screen's animations. The game goes on without the animation.
void ReportAnimationFailure(const std::string& object, const std::string& message,
                            const std::string& reason = "invalid_usage");

}  // namespace vellicor::variants
