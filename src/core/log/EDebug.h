#pragma once

#include <functional>
#include <string_view>

#include "engine/Application.h"
#include "engine/Log.h"

namespace vellicor::core {

// Lines for developers, only in builds made with DEV_LOG (all of them) or ERROR_LOG (errors). In every other build the
// calls vanish, so never report a failure with them: use LogError or LogWarning from engine/Log.h.
struct EDebug {
    using JexoLogDelegate = std::function<void(std::string_view message)>;
    using JexoLogExceptionDelegate = std::function<void(const std::exception& error)>;

    static constexpr const char* DevLog = "DEV_LOG";
    static constexpr const char* ErrorLog = "ERROR_LOG";

    static void Log(std::string_view message) { Write<HasAll>(LogKind::Info, {}, message); }
    static void LogWarning(std::string_view message) { Write<HasAll>(LogKind::Warning, {}, message); }
    static void LogD(std::string_view tag, std::string_view message) { Write<HasAll>(LogKind::Info, tag, message); }
    static void LogW(std::string_view tag, std::string_view message) { Write<HasAll>(LogKind::Warning, tag, message); }
    static void LogError(std::string_view message) { Write<HasErrors>(LogKind::Error, {}, message); }
    static void LogE(std::string_view tag, std::string_view message) { Write<HasErrors>(LogKind::Error, tag, message); }
    static void LogException(const std::exception& error) { Write<HasErrors>(LogKind::Exception, {}, error.what()); }

private:
#if defined(DEV_LOG)
    static constexpr bool HasAll = true, HasErrors = true;
#elif defined(ERROR_LOG)
    static constexpr bool HasAll = false, HasErrors = true;
#else
    static constexpr bool HasAll = false, HasErrors = false;
#endif
    template <bool IsOn>
    static void Write(LogKind kind, std::string_view tag, std::string_view message) {
        if constexpr (IsOn) App().GetLog().Write(kind, std::string(tag) + std::string(message));
    }
};

}  // namespace vellicor::core
