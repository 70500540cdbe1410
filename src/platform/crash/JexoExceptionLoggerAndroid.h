#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/crash/StackFrames.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

class IJexoExceptionLogger {
public:
    virtual ~IJexoExceptionLogger() = default;
    virtual void LogException(const std::string& message, const std::string& stacktrace) = 0;
};

// An exception as the native crash reporter takes it.
class NativeException : public NativeObject {
public:
    NativeException(std::string text, std::vector<StackFrame> stackTrace)
        : Text(std::move(text)), StackTrace(std::move(stackTrace)) {}
    std::string Text;
    std::vector<StackFrame> StackTrace;
};

// Reports through the native crash reporter, as exceptions that did not end the application.
class JexoExceptionLoggerAndroid : public IJexoExceptionLogger {
public:
    void LogException(const std::string& message, const std::string& stacktrace) override;

    // The name before the first single ":" and the reason after it.
    static std::pair<std::string, std::string> GetMessageParts(const std::string& message);
};

}  // namespace vellicor::platform
