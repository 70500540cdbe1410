/*
 * Derives the window's rotation rules from the kind of device and the landscape lock, and keeps a
 * set of reasons for holding the screen. The first reason holds it; the rules are applied again at
 * the start, after a change of the landscape lock and once no reason is left.
 */
#include "app/device/DeviceOrientationManager.h"

#include "core/screen/CoreDeviceOrientationManager.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/platform/Window.h"

namespace vellicor::app {

bool DeviceOrientationManager::IsAutorotationEnabled() const {
    return ScreenUtils::IsTablet() && !_tabletLandscapeLocked;
}

void DeviceOrientationManager::Apply() const {
    using enum ScreenOrientation;
    Window& window = App().GetWindow();
    // Phones leave here, so the landscape lock changes nothing for them.
    if (!ScreenUtils::IsTablet()) return window.SetOrientation(Portrait);
    window.AllowRotation(LandscapeLeft, true);
    window.AllowRotation(LandscapeRight, !_tabletLandscapeLocked);
    window.AllowRotation(Portrait, !_tabletLandscapeLocked);
    window.AllowRotation(PortraitUpsideDown, false);
    window.SetOrientation(_tabletLandscapeLocked ? LandscapeLeft : AutoRotation);
}

void DeviceOrientationManager::SetTabletLandscapeLocked(bool isLocked) {
    _tabletLandscapeLocked = isLocked;
    Apply();
}

void DeviceOrientationManager::LockOrientation(DeviceOrientationLockReason reason) {
    // This must come before the insertion, which makes the check true. Listeners are therefore
    // called while IsOrientationLocked still returns false.
    if (!IsOrientationLocked()) {
        CoreDeviceOrientationManager::HoldScreen();
        OnOrientationLocked(true);
    }
    // A reason given twice is kept once, so one removal ends it.
    _orientationLockers.insert(reason);
}

void DeviceOrientationManager::RemoveLockOrientation(DeviceOrientationLockReason reason) {
    _orientationLockers.erase(reason);
    if (!IsOrientationLocked()) Apply();
}

void DeviceOrientationManager::ToggleOrientationLock() {
    if (_orientationLockers.contains(DeviceOrientationLockReason::Debug)) {
        RemoveLockOrientation(DeviceOrientationLockReason::Debug);
    } else {
        LockOrientation(DeviceOrientationLockReason::Debug);
    }
}

}  // namespace vellicor::app
