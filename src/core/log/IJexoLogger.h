#pragma once

#include <exception>
#include <map>
#include <string>
#include <string_view>

#include "engine/Log.h"
#include "engine/Object.h"

namespace vellicor::core {

// A log that can be handed to a module. New code does not need it: call LogError or LogWarning from engine/Log.h.
class IJexoLogger {
public:
    virtual ~IJexoLogger() = default;
    virtual void Log(std::string_view log) = 0;
    virtual void LogWarning(std::string_view log) = 0;
    virtual void LogError(std::string_view log) = 0;
    virtual void LogAssert(std::string_view log) = 0;
    virtual void LogException(const std::exception& e) = 0;
};

// Collects lines by their kind.
class StringBuilderLog : public IJexoLogger {
public:
    void Log(std::string_view log) override { Log(log, LogKind::Info); }
    void LogWarning(std::string_view log) override { Log(log, LogKind::Warning); }
    void LogError(std::string_view log) override { Log(log, LogKind::Error); }
    void LogAssert(std::string_view log) override { Log(log, LogKind::Assert); }
    void LogException(const std::exception& e) override { Log(e.what(), LogKind::Exception); }
    void Log(std::string_view log, LogKind logType);

    // Exceptions, errors, asserts, warnings and the rest, in this order.
    std::string GetLog() const;
    std::string GetLog(LogKind logType) const;

private:
    std::map<LogKind, std::string> _lines;
};

// Writes to the application's log; asserts are left out.
class EngineLog : public IJexoLogger {
public:
    void Log(std::string_view log) override { LogInfo(log); }
    void LogWarning(std::string_view log) override { engine::LogWarning(log); }
    void LogError(std::string_view log) override { engine::LogError(log); }
    void LogAssert(std::string_view) override {}
    void LogException(const std::exception& e) override;
};

}  // namespace vellicor::core
