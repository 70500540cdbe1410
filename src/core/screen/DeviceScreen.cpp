#include "core/screen/DeviceScreen.h"

#include <cmath>

#include "engine/Application.h"

namespace vellicor::core {

namespace {

struct LastDevice {
    DeviceProfile Profile = App().Options().Device;
};

const DeviceProfile& Shown() {
    DeviceProfile& last = App().Shared<LastDevice>().Profile;
    const DeviceProfile& device = App().Device();
    bool isMinimised = device.Width == 0 || device.Height == 0;
    if (!isMinimised && (device.Width != last.Width || device.Height != last.Height)) last = device;
    return isMinimised ? last : device;
}

}  // namespace

int DeviceScreen::Width() {
    return Shown().Width;
}
int DeviceScreen::Height() {
    return Shown().Height;
}
float DeviceScreen::Dpi() {
    return Shown().Dpi;
}

Area DeviceScreen::SafeArea() {
    const DeviceProfile& device = Shown();
    return {0, device.GestureBar, static_cast<float>(device.Width),
            static_cast<float>(device.Height) - device.StatusBar - device.GestureBar};
}

int DeviceScreenInsets::GetStatusBarHeight() {
    return static_cast<int>(std::lround(Shown().StatusBar));
}

int DeviceScreenInsets::PointsToPixels(int points) {
    return static_cast<int>(std::lround(static_cast<float>(points) * Shown().Dpi / 160));
}

}  // namespace vellicor::core
