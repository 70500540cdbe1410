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

// Describes the phone or tablet that the window imitates. It is set before the game asks anything about the device.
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

    // Decides by shape or by size in inches. A device that does not report its dots per inch counts as large.
    bool IsTablet() const;

    // Returns the same device, held another way.
    DeviceProfile Turned(ScreenOrientation orientation) const;

    // Returns the device with this many pixels in height. It keeps its size in inches, and so its kind.
    DeviceProfile Scaled(float factor) const;

    // "phone" (tall, the default), "phone-16-9", "tablet", "tablet-landscape". Another name throws and lists these.
    static const DeviceProfile& Named(std::string_view name);
    static const std::vector<DeviceProfile>& All();
};

}  // namespace vellicor::engine
