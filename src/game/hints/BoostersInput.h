#pragma once

#include "engine/Application.h"

namespace vellicor::game {

// Whether boosters may be used now. One for the whole run; every game screen starts with true.
struct BoostersInput {
    static bool& Enabled() { return App().Shared<BoostersInput>().IsEnabled; }

    bool IsEnabled = true;
};

}  // namespace vellicor::game
