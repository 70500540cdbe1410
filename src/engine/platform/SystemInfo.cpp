/*
 * Asks the graphics driver and the kernel to describe themselves, and turns a failed answer into
 * an empty string.
 */
#include "engine/platform/SystemInfo.h"

#include <GLES3/gl3.h>
#include <sys/utsname.h>

#include "engine/Application.h"
#include "engine/platform/Window.h"

namespace vellicor::engine {

std::string SystemInfo::GraphicsDeviceVersion() {
    // OpenGL can be asked only with a current context, so this check comes first.
    if (!App().GetWindow().HasGraphics()) return "";
    const auto* version = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    return version ? version : "";
}

std::string SystemInfo::ProcessorType() {
    utsname system{};
    return uname(&system) == 0 ? system.machine : "";
}

std::string SystemInfo::OperatingSystem() {
    utsname system{};
    return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "";
}

}  // namespace vellicor::engine
