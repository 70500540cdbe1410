#pragma once

#include "engine/Object.h"

namespace vellicor::core {
class ContextBase;
}
namespace vellicor::app {
class DeviceOrientationManager;
}

namespace vellicor::variants {

// Keeps a tablet in landscape for the whole run, if the feature OrientationLock is on at the start.
class LandscapeOrientationLockWrapper : public Object {
public:
    void Initialize(app::DeviceOrientationManager& orientation);
};

void InstallOrientationLock(core::ContextBase& context);
void StartOrientationLock(core::ContextBase& context);

}  // namespace vellicor::variants
