/*
 * Holds the devices that can be imitated and derives turned or resized copies from them. Turned
 * and Scaled leave the original as it is, so the shared list stays unchanged.
 */
#include "engine/platform/DeviceProfile.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace vellicor::engine {

bool IsLandscape(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::LandscapeLeft || orientation == ScreenOrientation::LandscapeRight;
}

bool DeviceProfile::IsTablet() const {
    float width = static_cast<float>(Width), height = static_cast<float>(Height);
    // The tall phone has 2532 pixels against 1.5 × 1170 = 1755, and a diagonal of about 2789
    // against 7.8 × 460 = 3588, so it is none. The tablet passes by shape: 2048 against 2304.
    return std::max(width, height) <= 1.5f * std::min(width, height) || std::hypot(width, height) >= 7.8f * Dpi;
}

DeviceProfile DeviceProfile::Turned(ScreenOrientation orientation) const {
    DeviceProfile turned = *this;
    // The sides are swapped only between upright and sideways. Unknown and AutoRotation count as
    // upright here.
    if (IsLandscape(orientation) != IsLandscape(Orientation)) std::swap(turned.Width, turned.Height);
    turned.Orientation = orientation;
    return turned;
}

// At 0.5 the tall phone becomes 585 by 1266 at 230 dots per inch, and its status bar of 141 rounds
// to 71.
DeviceProfile DeviceProfile::Scaled(float factor) const {
    DeviceProfile scaled = *this;
    scaled.Width = static_cast<int>(std::lround(Width * factor));
    scaled.Height = static_cast<int>(std::lround(Height * factor));
    scaled.Dpi *= factor;
    scaled.StatusBar = std::round(StatusBar * factor);
    scaled.GestureBar = std::round(GestureBar * factor);
    return scaled;
}

const std::vector<DeviceProfile>& DeviceProfile::All() {
    // Built at the first call and kept until the program ends, so the references that Named
    // returns stay valid.
    static const std::vector<DeviceProfile> all = [] {
        DeviceProfile tablet{
            .Name = "tablet", .Model = "Tablet", .Width = 1536, .Height = 2048, .Dpi = 264, .StatusBar = 40};
        DeviceProfile landscape = tablet.Turned(ScreenOrientation::LandscapeLeft);
        landscape.Name = "tablet-landscape";
        return std::vector<DeviceProfile>{
            {.Name = "phone",
             .Model = "Tall phone",
             .Width = 1170,
             .Height = 2532,
             .Dpi = 460,
             .StatusBar = 141,
             .GestureBar = 102},
            {.Name = "phone-16-9", .Model = "Short phone", .Width = 1080, .Height = 1920, .Dpi = 420, .StatusBar = 63},
            tablet,
            landscape,
        };
    }();
    return all;
}

const DeviceProfile& DeviceProfile::Named(std::string_view name) {
    std::string names;
    for (const DeviceProfile& profile : All()) {
        if (profile.Name == name) return profile;
        names += (names.empty() ? "" : ", ") + profile.Name;
    }
    throw std::invalid_argument("No device is named '" + std::string(name) + "'; there are " + names);
}

}  // namespace vellicor::engine
