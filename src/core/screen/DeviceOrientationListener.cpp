/*
 * Turns changes of the screen into a callback that runs only when the answer to "wider than high"
 * flips. Subscribing notes the present state without calling back, and a square screen counts as
 * portrait.
 */
#include "core/screen/DeviceOrientationListener.h"

#include "core/screen/DeviceScreen.h"
#include "engine/Application.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"

namespace vellicor::core {

void DeviceOrientationListener::Subscribe(Callback callback) {
    // A second subscription replaces the callback, but must not add the handler twice.
    if (!_callback) App().ScreenChanged.Add(this, &DeviceOrientationListener::OnScreenChanged);
    _callback = std::move(callback);
    _isLandscape = DeviceScreen::Width() > DeviceScreen::Height();
}

void DeviceOrientationListener::Unsubscribe() {
    App().ScreenChanged.Remove(this, &DeviceOrientationListener::OnScreenChanged);
    _callback = nullptr;
}

void DeviceOrientationListener::OnScreenChanged() {
    bool isLandscape = DeviceScreen::Width() > DeviceScreen::Height();
    if (isLandscape == _isLandscape || !_callback) return;
    _isLandscape = isLandscape;
    ScreenOrientation orientation = isLandscape ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait;
    LogInfo("Orientation changed to: " + EnumName(orientation));
    // The copy stays alive during the call even if the callback unsubscribes or subscribes anew,
    // which changes the member.
    Callback callback = _callback;
    callback(orientation);
}

}  // namespace vellicor::core
