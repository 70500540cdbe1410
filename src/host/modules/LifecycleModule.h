#pragma once

#include "host/DeviceModule.h"

namespace vellicor::host {

// Sessions and the way to the background: minimising the window sends the game there. Coming back soon goes on with the
// session, later begins another.
class LifecycleModule : public Object, public DeviceModule {
public:
    explicit LifecycleModule(std::shared_ptr<Device> device);

private:
    void BeginSession();
    void OnPauseChanged(bool isPaused);
    void OnQuitting();

    double _pausedAt = 0;
};

}  // namespace vellicor::host
