/*
 * Asks Android for the model name and memory figures, and turns points into parts of the screen by
 * way of pixels.
 */
#include "app/device/DeviceInfo.h"

#include "core/json/JsonValue.h"
#include "core/screen/DeviceScreen.h"
#include "engine/Application.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::app {

using platform::AndroidInvoker;

std::string DeviceModelProvider::GetDeviceModel() {
    return AndroidInvoker::CallStatic<std::string>(platform::AndroidModule::JexoUtils, "GetDeviceModel", "[device]");
}

MemoryParams MemoryUtils::GetMemoryParams() {
    // The class is looked up under the application's package id, so it must exist in that very
    // package.
    auto native = AndroidInvoker::FindClass(App().Options().PackageId + ".MemoryUtils");
    return JsonValue::Parse(native->CallStatic<std::string>("GetMemoryParams", {})).To<MemoryParams>();
}

float ScreenConversions::Dpi() {
    float dpi = DeviceScreen::Dpi();
    return dpi == 0 ? 72 : dpi;
}

// At 320 dots per inch, 160 points are 320 pixels, a quarter of a screen 1280 pixels wide.
float ScreenConversions::PointsToScreenViewportWidth(int points) {
    return PointsToPixels(static_cast<float>(points)) / static_cast<float>(DeviceScreen::Width());
}

float ScreenConversions::PointsToScreenViewportHeight(int points) {
    return PointsToPixels(static_cast<float>(points)) / static_cast<float>(DeviceScreen::Height());
}

}  // namespace vellicor::app
