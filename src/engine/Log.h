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

// The application's log. It passes each line to the listeners, and writes all but Info to standard error. Any thread
// may write.
class Log {
public:
    using Listener = std::function<void(const std::string& text, const std::string& trace, LogKind kind)>;

    int Listen(Listener listener);  // the listener is called on the thread that writes
    void Unlisten(int id);
    void Write(LogKind kind, std::string_view text, std::string_view trace = {});
    void SetQuiet(bool quiet) { _quiet = quiet; }  // a quiet log calls its listeners but prints nothing

    // Sets the one listener that hears every line of the process, even while no application is running. The test
    // program uses it to fail a test that logs an error. Call it before any other thread starts.
    static void ListenToProcess(Listener listener);

private:
    std::mutex _mutex;
    std::vector<std::pair<int, Listener>> _listeners;
    int _lastId = 0;
    bool _quiet = false;
};

void LogInfo(std::string_view text);
// Reports trouble that the outside world may cause at any time, such as a lost connection.
void LogWarning(std::string_view text);
// Reports something that should never happen, with a stack trace. It fails any test that did not call ExpectLogged.
void LogError(std::string_view text);
// Reports a failure that the caller has recovered from. It is an error too, but one plain line without a stack trace.
void LogHandledError(std::string_view text);
// Call this inside a catch block. It logs the exception being handled, with the stack trace of its throw.
void LogCurrentException();

std::string Demangled(const char* name);  // returns "std::runtime_error" for typeid(error).name()
std::string CurrentTrace();
std::string TraceOfLastThrow();  // of the calling thread

// Runs a function, and logs any exception that it throws instead of passing it on to the caller.
template <class Function>
void Contain(Function&& function) {
    try {
        function();
    } catch (...) {
        LogCurrentException();
    }
}

}  // namespace vellicor::engine
