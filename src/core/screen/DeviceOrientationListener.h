#pragma once

#include <functional>

#include "engine/Object.h"
#include "engine/platform/DeviceProfile.h"

namespace vellicor::core {

// Tells when the device is turned: portrait or landscape-left.
class IDeviceOrientationListener {
public:
    using Callback = std::function<void(ScreenOrientation)>;
    virtual ~IDeviceOrientationListener() = default;
    virtual void Subscribe(Callback callback) = 0;
    virtual void Unsubscribe() = 0;
};

// Listens to the window that plays the device.
class DeviceOrientationListener : public Object, public IDeviceOrientationListener {
public:
    void Subscribe(Callback callback) override;
    void Unsubscribe() override;

private:
    void OnScreenChanged();

    Callback _callback;
    bool _isLandscape = false;
};

}  // namespace vellicor::core
