#pragma once

#include "engine/Event.h"

namespace vellicor::app {

// Tells when the player leaves the application and comes back. Raised before the next frame.
class IApplicationPauseProvider {
public:
    virtual ~IApplicationPauseProvider() = default;
    Event<bool> OnApplicationPauseStatusChanged;  // true when it is paused
    Event<bool> OnApplicationFocusChanged;        // true when it has the focus again
};

}  // namespace vellicor::app
