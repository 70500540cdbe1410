/*
 * Turns a log message and its trace into a native exception and hands it to the crash reporter's
 * Java class. The message is split into name and reason for the text, while the trace goes in
 * twice: as text and as parsed frames.
 */
#include "platform/crash/JexoExceptionLoggerAndroid.h"

#include "core/extensions/TextExtensions.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

constexpr const char* CrashlyticsClassPath = "com/talvenor/wrappers/Crashlytics";

}  // namespace

// "ns::Error: bad: x" skips the "::" and splits at the next colon, into "ns::Error" and "bad: x".
// Later colons stay in the reason.
std::pair<std::string, std::string> JexoExceptionLoggerAndroid::GetMessageParts(const std::string& message) {
    size_t colon = message.find(':');
    // "::" belongs to the name of a class.
    while (colon != std::string::npos && message.compare(colon, 2, "::") == 0) colon = message.find(':', colon + 2);
    if (colon == std::string::npos) return {"Exception", message};
    std::string_view text = message;
    return {std::string(Trim(text.substr(0, colon))), std::string(Trim(text.substr(colon + 1)))};
}

void JexoExceptionLoggerAndroid::LogException(const std::string& message, const std::string& stacktrace) {
    auto [name, reason] = GetMessageParts(message);
    std::shared_ptr<NativeObject> exception =
        std::make_shared<NativeException>(name + " : " + reason + ". " + stacktrace, ParseStackTraceString(stacktrace));
    AndroidInvoker::FindClass(CrashlyticsClassPath)->CallStatic("LogEngineException", {exception});
}

}  // namespace vellicor::platform
