/*
 * Collects the device facts that the catalogue service receives. The screen resolution and the
 * model come through one guard, which turns an exception or an empty answer into "undefined". The
 * versions are cut by a pattern from a text that the caller may pass or leave to the engine.
 */
#include "levels/catalogue/OrvilSystemInfoHeaders.h"

#include <regex>

#include "app/device/DeviceInfo.h"
#include "engine/Log.h"
#include "net/http/ClientHeaders.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::levels {

namespace {

std::string AskDevice(std::string (*question)()) {
    try {
        // An empty answer leaves the block without a warning and ends in the same "undefined" as
        // an exception.
        if (std::string answer = question(); !answer.empty()) return answer;
    } catch (const std::exception& error) {
        LogWarning(std::string("The device doesn't describe itself: ") + error.what());
    }
    return "undefined";
}

std::string FirstMatchOrAll(const std::string& text, const char* pattern) {
    std::smatch match;
    return std::regex_search(text, match, std::regex(pattern)) ? match.str() : text;
}

}  // namespace

std::string OrvilSystemInfoHeaders::GetScreenResolution() {
    return AskDevice([] {
        return platform::AndroidInvoker::CallStatic<std::string>(platform::AndroidModule::JexoUtils,
                                                                 "GetScreenResolution", "[device]");
    });
}

std::string OrvilSystemInfoHeaders::GetRamInMegaBytes() {
    return net::ClientHeaders::Ram();
}

std::string OrvilSystemInfoHeaders::GetDeviceModel() {
    return AskDevice(&app::DeviceModelProvider::GetDeviceModel);
}

std::string OrvilSystemInfoHeaders::GetOpenGLVersion(const std::string& text) {
    // An OpenGL text without a dotted number is also returned whole, because the pattern finds
    // nothing to cut out.
    return text.find("OpenGL") == std::string::npos ? text : FirstMatchOrAll(text, R"(\d+\.\d+)");
}

std::string OrvilSystemInfoHeaders::GetOSVersion(const std::string& text) {
    // "Android OS 13 / API-33" gives "13", since the search stops at the first run of digits.
    return FirstMatchOrAll(text, R"(\d+)");
}

}  // namespace vellicor::levels
