#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Namespaces.h"

namespace vellicor::engine {

enum class LogKind { Error, Assert, Warning, Info, Exception };

// The application's log: standard error, and whoever listens. Lines come from any thread.
class Log {
public:
    using Listener = std::function<void(const std::string& text, const std::string& trace, LogKind kind)>;

    int Listen(Listener listener);  // called on the writing thread
    void Unlisten(int id);
    void Write(LogKind kind, std::string_view text, std::string_view trace = {});
    void SetQuiet(bool quiet) { _quiet = quiet; }  // listeners only

private:
    std::mutex _mutex;
    std::vector<std::pair<int, Listener>> _listeners;
    int _lastId = 0;
    bool _quiet = false;
};

void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
// Inside a catch block: the exception being handled, with the stack trace of its throw.
void LogCurrentException();

std::string Demangled(const char* name);  // "std::runtime_error" for typeid(error).name()
std::string CurrentTrace();
std::string TraceOfLastThrow();  // on this thread

// Runs a call whose errors end it alone.
template <class Call>
void Contain(Call&& call) {
    try {
        call();
    } catch (...) {
        LogCurrentException();
    }
}

}  // namespace vellicor::engine
