/*
 * Gathers log text in one string per kind and joins these strings on request, so the order in time
 * between lines of different kinds is lost.
 */
#include "core/log/IJexoLogger.h"

#include <stdexcept>

#include "engine/Application.h"

namespace vellicor::core {

namespace {

// Throws for a kind outside the range from Error to Exception, so that neither writing nor reading
// gets as far as the map with it.
LogKind Known(LogKind kind) {
    if (kind < LogKind::Error || kind > LogKind::Exception) throw std::out_of_range("logType");
    return kind;
}

}  // namespace

void StringBuilderLog::Log(std::string_view log, LogKind logType) {
    _lines[Known(logType)].append(log).append("\n");
}

std::string StringBuilderLog::GetLog() const {
    return GetLog(LogKind::Exception) + GetLog(LogKind::Error) + GetLog(LogKind::Assert) + GetLog(LogKind::Warning) +
           GetLog(LogKind::Info);
}

std::string StringBuilderLog::GetLog(LogKind logType) const {
    auto found = _lines.find(Known(logType));
    return found == _lines.end() ? "" : found->second;
}

void EngineLog::LogException(const std::exception& e) {
    App().GetLog().Write(LogKind::Exception, e.what(), TraceOfLastThrow());
}

}  // namespace vellicor::core
