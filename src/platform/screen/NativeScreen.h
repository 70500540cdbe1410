#pragma once

#include "core/screen/DeviceOrientationListener.h"
#include "core/screen/DeviceScreen.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

// What the device calls at each turn. Its numbers are those of ScreenOrientation.
class IOrientationChangedHandler : public NativeObject {
public:
    virtual void OnOrientationChanged(int32_t orientation) = 0;
};

class DeviceOrientationListenerAndroid : public Object, public IDeviceOrientationListener {
public:
    static constexpr const char* NativeClass = "com/talvenor/core/OrientationListener";

    void Subscribe(Callback callback) override;
    void Unsubscribe() override;

private:
    void OnOrientationCallback(int32_t orientation);

    Callback _callback;
};

class NativeScreenInsets : public IScreenInsets {
public:
    static constexpr const char* NativeClass = "com/talvenor/core/CoreEngineUtils";

    int GetStatusBarHeight() override;
    int PointsToPixels(int points) override;
    int GetKeyboardHeight() override;

private:
    std::shared_ptr<IAndroidNativeInvoker> _utils;  // looked up at the first question
    IAndroidNativeInvoker& Utils();
};

// From now on the device tells of its turns and of the edges of its screen, and no longer the window.
void AskDeviceAboutItsScreen();

}  // namespace vellicor::platform
