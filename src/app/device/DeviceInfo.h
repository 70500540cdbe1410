#pragma once

#include <cstdint>
#include <string>

#include "engine/Describe.h"

namespace vellicor::app {

// The device as it calls itself.
struct DeviceModelProvider {
    static std::string GetDeviceModel();
};

// The device's memory in bytes. Below the threshold it ends applications that aren't seen.
struct MemoryParams {
    int64_t available = 0, total = 0, threshold = 0;
    bool isLowMemory = false;

    static void Describe(auto& fields) {
        fields.template Class<MemoryParams>();
        fields("available", &MemoryParams::available, Public);
        fields("total", &MemoryParams::total, Public);
        fields("threshold", &MemoryParams::threshold, Public);
        fields("isLowMemory", &MemoryParams::isLowMemory, Public);
    }
};
struct MemoryUtils {
    static MemoryParams GetMemoryParams();
};

// Between pixels, points (a 160th of an inch) and millimetres. A device that doesn't tell its dots per inch has 72.
struct ScreenConversions {
    static float Dpi();
    static float PointsToPixels(float points) { return Dpi() * points * InchesPerPoint; }
    static float PixelsToPoints(float pixels) { return pixels / (Dpi() * InchesPerPoint); }
    static float PointsToScreenViewportWidth(int points);  // in parts of the screen
    static float PointsToScreenViewportHeight(int points);
    static float PixelsToMillimeters(float pixels) { return pixels * 25.4f / Dpi(); }

private:
    static constexpr float InchesPerPoint = 0.00625f;
};

}  // namespace vellicor::app
