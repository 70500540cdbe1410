#include "host/modules/ScreenModules.h"

#include <cmath>

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"

namespace vellicor::host {

namespace {

constexpr float PointsPerInch = 160;

int32_t Rounded(float pixels) {
    return static_cast<int32_t>(std::lround(pixels));
}

}  // namespace

OrientationListenerModule::OrientationListenerModule() {
    Method("SetHandler", [this](const std::shared_ptr<NativeObject>& handler) {
        _handler = std::dynamic_pointer_cast<platform::IOrientationChangedHandler>(handler);
        if (!_handler) throw NativeCallError("SetHandler needs a handler of turns");
        _isLandscape = ScreenUtils::IsLandscape();
        App().ScreenChanged.RemoveAll(this);
        App().ScreenChanged.Add(this, &OrientationListenerModule::OnScreenChanged);
    });
    Method("RemoveHandler", [this] {
        App().ScreenChanged.RemoveAll(this);
        _handler = nullptr;
    });
}

void OrientationListenerModule::OnScreenChanged() {
    const bool isLandscape = ScreenUtils::IsLandscape();
    if (std::exchange(_isLandscape, isLandscape) == isLandscape) return;
    const std::shared_ptr<platform::IOrientationChangedHandler> handler = _handler;
    using enum ScreenOrientation;
    handler->OnOrientationChanged(static_cast<int32_t>(isLandscape ? LandscapeLeft : Portrait));
}

CoreEngineUtilsModule::CoreEngineUtilsModule() {
    Method("GetStatusBarHeight", [] { return Rounded(App().Device().StatusBar); });
    Method("PointsToPixels",
           [](int32_t points) { return Rounded(static_cast<float>(points) * App().Device().Dpi / PointsPerInch); });
    Method("GetKeyboardHeight", [] { return int32_t{0}; });  // the desktop has a real keyboard
}

}  // namespace vellicor::host
