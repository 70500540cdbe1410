/*
 * Passes the rotation flags for the present kind of device to the window, and keeps a set of
 * lockers that want the screen still. The first locker fixes the orientation and raises
 * OrientationLocked with true. When the last one leaves, the flags are applied again and the event
 * follows with false.
 */
#include "core/screen/CoreDeviceOrientationManager.h"

#include <fmt/format.h>

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/platform/Window.h"

namespace vellicor::core {

// The flags add up as 0 or 1: Portrait with LandscapeLeft gives 2 and is true, Portrait alone
// gives 1 and is false.
bool CoreDeviceOrientationManager::DeviceSettings::IsAnyRotations() const {
    return Portrait + PortraitUpsideDown + LandscapeLeft + LandscapeRight > 1;
}

std::string CoreDeviceOrientationManager::DeviceSettings::ToString() const {
    auto word = [](bool flag) { return flag ? "True" : "False"; };
    return fmt::format(R"({{"p":{},"pud":{},"le":{},"lr":{}}})", word(Portrait), word(PortraitUpsideDown),
                       word(LandscapeLeft), word(LandscapeRight));
}

const CoreDeviceOrientationManager::DeviceSettings& CoreDeviceOrientationManager::CurrentSettings() const {
    return ScreenUtils::IsTablet() ? TabletSettings : PhoneSettings;
}

void CoreDeviceOrientationManager::SetCurrentSettings(const DeviceSettings& settings) {
    (ScreenUtils::IsTablet() ? TabletSettings : PhoneSettings) = settings;
    ApplySettings();
}

void CoreDeviceOrientationManager::OnStarted() {
    ScreenUtils::DeviceTypeChanged().Add(this, &CoreDeviceOrientationManager::OnDeviceTypeChanged);
    ApplySettings();
}

// A change that comes during a lock isn't lost: unlocking applies the settings too, and these are
// chosen by the kind of device at that moment.
void CoreDeviceOrientationManager::OnDeviceTypeChanged(TypeOfMobileDevice) {
    if (!IsOrientationLocked()) ApplySettings();
}

void CoreDeviceOrientationManager::ApplySettings() {
    DeviceSettings settings = CurrentSettings();
    Window& window = App().GetWindow();
    window.AllowRotation(ScreenOrientation::LandscapeLeft, settings.LandscapeLeft);
    window.AllowRotation(ScreenOrientation::LandscapeRight, settings.LandscapeRight);
    window.AllowRotation(ScreenOrientation::Portrait, settings.Portrait);
    window.AllowRotation(ScreenOrientation::PortraitUpsideDown, settings.PortraitUpsideDown);
    // Comes after the four flags, which limit where the screen may turn, and only when they leave
    // at least two ways to choose from.
    if (settings.IsAnyRotations()) window.SetOrientation(ScreenOrientation::AutoRotation);
}

void CoreDeviceOrientationManager::HoldScreen() {
    using enum ScreenOrientation;
    App().GetWindow().SetOrientation(ScreenUtils::IsLandscape() ? LandscapeLeft : Portrait);
}

void CoreDeviceOrientationManager::LockOrientation(const Object* locker) {
    // Later lockers just join the set. A locker counts once however often it locks, so a single
    // unlock undoes all its locks.
    if (!IsOrientationLocked()) {
        HoldScreen();
        OrientationLocked(true);
    }
    _orientationLockers.insert(locker);
}

void CoreDeviceOrientationManager::UnlockOrientation(const Object* locker) {
    // The set holds bare pointers that it doesn't own, so a locker must be taken out before it is
    // destroyed, or the lock stays.
    _orientationLockers.erase(locker);
    if (IsOrientationLocked()) return;
    ApplySettings();
    OrientationLocked(false);
}

}  // namespace vellicor::core
