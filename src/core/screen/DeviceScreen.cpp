/*
 * Reads the numbers from the application's device profile on each call and keeps none of them.
 */
#include "core/screen/DeviceScreen.h"

#include <cmath>

#include "engine/Application.h"

namespace vellicor::core {

int DeviceScreen::Width() {
    return App().Device().Width;
}
int DeviceScreen::Height() {
    return App().Device().Height;
}
float DeviceScreen::Dpi() {
    return App().Device().Dpi;
}

// With a height of 2400, a status bar of 80 and a gesture bar of 40, the area starts at y 40 and
// is 2280 high.
Area DeviceScreen::SafeArea() {
    const DeviceProfile& device = App().Device();
    return {0, device.GestureBar, static_cast<float>(device.Width),
            static_cast<float>(device.Height) - device.StatusBar - device.GestureBar};
}

int DeviceScreenInsets::GetStatusBarHeight() {
    return static_cast<int>(std::lround(App().Device().StatusBar));
}

// At 400 dots per inch 5 points are 12.5 pixels, rounded to 13.
int DeviceScreenInsets::PointsToPixels(int points) {
    return static_cast<int>(std::lround(static_cast<float>(points) * App().Device().Dpi / 160));
}

}  // namespace vellicor::core
