#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::engine {

enum class ScreenOrientation {
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
    AutoRotation = 5,
};

bool IsLandscape(ScreenOrientation orientation);

// The phone or tablet that the window plays: what the game is told before it asks anything.
struct DeviceProfile {
    std::string Name;
    std::string Model;
    int Width = 0;  // pixels, as the device is held in `Orientation`
    int Height = 0;
    float Dpi = 0;
    float StatusBar = 0;   // pixels at the top that the status bar or a cut-out covers
    float GestureBar = 0;  // pixels at the bottom that belong to the system's gestures
    ScreenOrientation Orientation = ScreenOrientation::Portrait;
    std::vector<std::string> Languages{"en"};  // the user's order, as "en" or "pt-BR"

    // By shape or by inches; a device that doesn't tell its dots per inch counts as large.
    bool IsTablet() const;

    // The same device held another way.
    DeviceProfile Turned(ScreenOrientation orientation) const;

    // The device as a screen of this many pixels in height: the same inches, so the same kind of device.
    DeviceProfile Scaled(float factor) const;

    // "phone" (tall, the default), "phone-16-9", "tablet", "tablet-landscape". Another name throws and lists these.
    static const DeviceProfile& Named(std::string_view name);
    static const std::vector<DeviceProfile>& All();
};

}  // namespace vellicor::engine
