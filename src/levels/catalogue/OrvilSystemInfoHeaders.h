#pragma once

#include <string>

#include "engine/platform/SystemInfo.h"

namespace vellicor::levels {

// What the catalogue service learns about the device, so that it can choose the quality of the content. Where the
// device's native side fails or has no answer, the value is "undefined".
struct OrvilSystemInfoHeaders {
    static std::string GetScreenResolution();
    static std::string GetRamInMegaBytes();
    static std::string GetDeviceModel();
    static std::string GetProcessorType() { return engine::SystemInfo::ProcessorType(); }
    // "3.2" of "OpenGL ES 3.2 build 7". The version of another interface is returned whole.
    static std::string GetOpenGLVersion(const std::string& text = engine::SystemInfo::GraphicsDeviceVersion());
    // The first number of the text, or the text if it has none.
    static std::string GetOSVersion(const std::string& text = engine::SystemInfo::OperatingSystem());
};

}  // namespace vellicor::levels
