#pragma once

#include <string>

namespace vellicor::engine {

// What the machine says about itself. A value that it doesn't tell is empty.
struct SystemInfo {
    static std::string GraphicsDeviceVersion();  // "OpenGL ES 3.2 Mesa 22.3.6"; main thread only
    static std::string ProcessorType();          // "x86_64"
    static std::string OperatingSystem();        // "Linux 6.1.0"
};

}  // namespace vellicor::engine
