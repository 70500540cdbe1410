#pragma once

#include "host/NativeModule.h"
#include "platform/screen/NativeScreen.h"

// What the device tells of its screen.
namespace vellicor::host {

// Follows the window that plays the device.
class OrientationListenerModule : public Object, public NativeModule {
public:
    OrientationListenerModule();

private:
    void OnScreenChanged();

    std::shared_ptr<platform::IOrientationChangedHandler> _handler;
    bool _isLandscape = false;
};

class CoreEngineUtilsModule : public NativeModule {
public:
    CoreEngineUtilsModule();
};

}  // namespace vellicor::host
