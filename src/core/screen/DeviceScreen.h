#pragma once

#include "engine/Math.h"
#include "engine/platform/DeviceProfile.h"

namespace vellicor::core {

// The device's screen in pixels. While the window is minimised it keeps the size that it had.
struct DeviceScreen {
    static int Width();
    static int Height();
    static float Dpi();
    static Area SafeArea();  // by the device's own account, from the lower left corner
};

// What only the device knows about the edges of its screen.
class IScreenInsets {
public:
    virtual ~IScreenInsets() = default;
    virtual int GetStatusBarHeight() = 0;          // pixels
    virtual int PointsToPixels(int points) = 0;    // a point is a 160th of an inch
    virtual int GetKeyboardHeight() { return 0; }  // pixels; 0 when none is shown
};

// By the profile of the device that the window plays. It has a real keyboard.
class DeviceScreenInsets : public IScreenInsets {
public:
    int GetStatusBarHeight() override;
    int PointsToPixels(int points) override;
};

}  // namespace vellicor::core
