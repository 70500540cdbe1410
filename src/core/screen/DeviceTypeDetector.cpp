/*
 * Sorts devices by rules where the first match wins. Tablets are checked first, so a long screen
 * can still be one.
 */
#include "core/screen/DeviceTypeDetector.h"

#include <cmath>

#include "core/screen/DeviceScreen.h"
#include "engine/Application.h"

namespace vellicor::core {

TypeOfMobileDevice DeviceTypeDetectorCommon::GetDeviceType(float aspect) {
    if (aspect <= 1.5f) return TypeOfMobileDevice::Tablet;
    auto width = static_cast<float>(DeviceScreen::Width()), height = static_cast<float>(DeviceScreen::Height());
    // A device that doesn't know its dots per inch counts as endlessly large.
    if (DeviceScreen::Dpi() <= 0 || std::sqrt(width * width + height * height) / DeviceScreen::Dpi() >= 7.8f) {
        // A screen of 2560 by 1600 has an aspect of 1.6 and passes the first check, but at 320
        // dots per inch its diagonal is about 9.4 inches, so it ends here.
        return TypeOfMobileDevice::Tablet;
    }
    if (aspect > 1.9f) return TypeOfMobileDevice::PhoneX;
    // 1920 by 1080 gives about 1.7778, just below the limit, hence Phone5.
    return static_cast<double>(aspect) > 1.778 ? TypeOfMobileDevice::Phone : TypeOfMobileDevice::Phone5;
}

TypeOfMobileDevice DeviceTypeDetectorIos::GetDeviceType(float aspect) {
    if (App().Device().Model.find("iPad") != std::string::npos) return TypeOfMobileDevice::Tablet;
    if (aspect > 1.9f) return TypeOfMobileDevice::PhoneX;
    return aspect > 1.778f ? TypeOfMobileDevice::Phone : TypeOfMobileDevice::Phone5;
}

}  // namespace vellicor::core
