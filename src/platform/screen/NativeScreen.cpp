/*
 * Connects the game's screen code to the device: turns come in through a handler object registered
 * with a native class, and sizes are asked from another native class. A turn passes from the
 * handler to the listener, which reduces it to one of two orientations before the subscriber gets
 * it. AskDeviceAboutItsScreen installs both parts in ScreenUtils.
 */
#include "platform/screen/NativeScreen.h"

#include "core/screen/ScreenUtils.h"
#include "engine/EnumNames.h"
#include "engine/Log.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

struct OrientationMessageHandler : IOrientationChangedHandler {
    std::function<void(int32_t)> Listener;
    void OnOrientationChanged(int32_t orientation) override { Listener(orientation); }
};

}  // namespace

void DeviceOrientationListenerAndroid::Subscribe(Callback callback) {
    _callback = std::move(callback);
    auto handler = std::make_shared<OrientationMessageHandler>();
    handler->Listener = WhileAlive(this, &DeviceOrientationListenerAndroid::OnOrientationCallback);
    AndroidInvoker::FindClass(NativeClass)->CallStatic("SetHandler", {handler});
}

void DeviceOrientationListenerAndroid::Unsubscribe() {
    // Cleared before the native handler is removed, so a turn that still arrives in between is
    // logged and goes no further.
    _callback = nullptr;
    AndroidInvoker::FindClass(NativeClass)->CallStatic("RemoveHandler", {});
}

void DeviceOrientationListenerAndroid::OnOrientationCallback(int32_t number) {
    const auto orientation = static_cast<ScreenOrientation>(number);
    LogInfo("Orientation changed to: " + EnumName(orientation));
    // The copy keeps the function alive while it runs, even if the subscriber unsubscribes or
    // subscribes anew from inside it.
    const Callback callback = _callback;
    if (!callback) return;
    using enum ScreenOrientation;
    // Whatever is not Portrait is reported as LandscapeLeft, so a subscriber has just two cases to
    // handle.
    callback(orientation == Portrait ? Portrait : LandscapeLeft);
}

IAndroidNativeInvoker& NativeScreenInsets::Utils() {
    if (!_utils) _utils = AndroidInvoker::FindClass(NativeClass);
    return *_utils;
}

int NativeScreenInsets::GetStatusBarHeight() {
    return Utils().CallStatic<int32_t>("GetStatusBarHeight", {});
}
int NativeScreenInsets::PointsToPixels(int points) {
    return Utils().CallStatic<int32_t>("PointsToPixels", {points});
}
int NativeScreenInsets::GetKeyboardHeight() {
    return Utils().CallStatic<int32_t>("GetKeyboardHeight", {});
}

void AskDeviceAboutItsScreen() {
    constexpr int PointsAtBottom = 16, FramesBetweenQuestions = 60;
    // The Android detector gets the insets as its source, and the minimum size detector wraps it,
    // so ScreenUtils receives the outer one.
    ScreenUtils::SetSafeAreaDetector(
        std::make_shared<SafeAreaMinSizeDetector>(std::make_shared<SafeAreaDetectorAndroid>(
            PointsAtBottom, FramesBetweenQuestions, std::make_shared<NativeScreenInsets>())));
    ScreenUtils::SetOrientationListener(std::make_shared<DeviceOrientationListenerAndroid>());
}

}  // namespace vellicor::platform
