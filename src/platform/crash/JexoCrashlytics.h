#pragma once

#include <memory>
#include <string>

#include "engine/Component.h"
#include "engine/Log.h"
#include "platform/crash/JexoExceptionLoggerAndroid.h"

namespace vellicor::platform {

// Reports the exceptions of the application's log, from any thread. Of those with the same stack trace the first is
// reported and one more, marked as spam; the others are dropped. The first component of a run counts.
class JexoCrashlytics : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoCrashlytics, Component>();
        fields("spamCount", &JexoCrashlytics::_spamCount);
        fields("errorAsNonFatal", &JexoCrashlytics::_errorAsNonFatal);
    }

    static void LogException(const std::string& message, const std::string& stacktrace);
    static void LogExceptions(const std::string& message, const std::string& stacktrace, LogKind kind);
    static void LogErrorsAndExceptions(const std::string& message, const std::string& stacktrace, LogKind kind);
    static void SetImplementation(std::shared_ptr<IJexoExceptionLogger> implementation);

    void OnCreated() override;

private:
    int _spamCount = 2;             // which occurrence is the one marked as spam
    bool _errorAsNonFatal = false;  // report errors too
};

}  // namespace vellicor::platform
