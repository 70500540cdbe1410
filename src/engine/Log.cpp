/*
 * Sends log lines to standard error and to listeners, some with a stack trace. The free functions
 * pass through one helper, which hands the line to the running application's log or, while there
 * is none, prints it itself. A throw first stores its return addresses in the thread's lastThrow,
 * because that part of the stack is gone by the time a catch block logs it. Addresses turn into
 * names when a trace is printed, not when it is recorded.
 */
#include "engine/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <memory>
#include <system_error>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/FunctionName.h"

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
extern "C" void __asan_handle_no_return();
#define VELLICOR_SANITIZED
#endif
#endif

namespace vellicor::engine {

std::string Demangled(const char* name) {
    int status = 0;
    // __cxa_demangle allocates with malloc, hence free as the deleter. A name that it can't read
    // comes back as it was.
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status), &std::free);
    return status == 0 ? text.get() : name;
}

namespace {

struct Frames {
    std::array<void*, 40> addresses;
    int count = 0;
};

thread_local Frames lastThrow;

// "engine::Log.Write" of "void vellicor::engine::Log::Write<int>(int) const"; a lambda goes by the function around it.
std::string ShortName(std::string_view name) {
    constexpr std::string_view Unnamed = "(anonymous namespace)::", Operator = "operator", Home = "vellicor::";
    std::string text;
    int depth = 0;  // within template arguments
    // In the example above, "void" is cleared at its space, "<int>" is skipped at depth 1, and "("
    // ends the loop. What is left, "vellicor::engine::Log::Write", loses its home and gets a dot
    // for its last "::".
    while (!name.empty()) {
        // Tested before the parenthesis below, which would otherwise end the name here.
        if (depth == 0 && name.starts_with(Unnamed)) {
            name.remove_prefix(Unnamed.size());
            continue;
        }
        bool isOperator = depth == 0 && name.starts_with(Operator);
        // The symbol is left out: the "<" of operator< would count as the start of template
        // arguments.
        if (isOperator) text += Operator;
        // Here come the parameters, or a mark of the compiler's.
        if (isOperator || (depth == 0 && (name[0] == '(' || name[0] == '['))) break;
        depth += name[0] == '<' ? 1 : name[0] == '>' ? -1 : 0;
        if (depth == 0 && name[0] != '>') text += name[0];
        if (text.ends_with(' ')) text.clear();  // it was the result's type
        name.remove_prefix(1);
    }
    if (text.starts_with(Home)) text.erase(0, Home.size());
    if (size_t last = text.rfind("::"); last != text.npos) text.replace(last, 2, ".");
    return text;
}

// What records a trace stands on top of it.
bool IsRecorder(std::string_view name) {
    // These are names as ShortName returns them, with a dot before the function.
    constexpr std::string_view Recorders[] = {"backtrace", "__cxa_throw", "engine.CurrentTrace", "engine.LogError"};
    return std::ranges::any_of(Recorders, [&](std::string_view recorder) { return name.ends_with(recorder); });
}

// A line a frame: "  at engine::Log.Write (vellicor+0x12ab)"; what has no class goes by its file.
std::string Print(const Frames& frames) {
    std::string trace;
    for (int i = 0; i < frames.count; ++i) {
        Dl_info info{};
        // If dladdr finds nothing, info stays zeroed: the line reads "?.?" and the offset is the
        // whole address.
        dladdr(frames.addresses[i], &info);
        auto offset = static_cast<char*>(frames.addresses[i]) - static_cast<char*>(info.dli_fbase);
        std::string_view file = info.dli_fname ? info.dli_fname : "?";
        // Without a slash, npos + 1 wraps to 0 and the name stays whole; "/usr/lib/libc.so"
        // becomes "libc.so".
        file.remove_prefix(std::min(file.size(), file.rfind('/') + 1));
        std::string name = info.dli_sname ? ShortName(Demangled(info.dli_sname)) : "?";
        // Once a line is written, recorders are kept, as further down they are part of what
        // happened.
        if (trace.empty() && IsRecorder(name)) continue;
        if (name.find('.') == name.npos) name = fmt::format("{}.{}", file, name);
        trace += fmt::format("  at {} ({}+{:#x})\n", name, file, offset);
    }
    return trace;
}

const char* Prefix(LogKind kind) {
    switch (kind) {
        case LogKind::Info:
            return "";
        case LogKind::Warning:
            return "warning: ";
        case LogKind::Exception:
            return "exception: ";
        default:
            return "error: ";
    }
}

// What can't be printed, as into a file on a full disk or to a terminal that was closed, must not fail its caller.
void PrintLines(LogKind kind, std::string_view text, std::string_view trace) {
    const std::string lines = fmt::format("{}{}\n{}", Prefix(kind), text, trace);
    // One fwrite for the whole text, so that lines from several threads don't mix.
    std::fwrite(lines.data(), 1, lines.size(), stderr);
}

Log::Listener& ProcessListener() {
    static Log::Listener listener;
    return listener;
}

void TellProcessListener(LogKind kind, std::string_view text, std::string_view trace) {
    if (ProcessListener()) ProcessListener()(std::string(text), std::string(trace), kind);
}

void Write(LogKind kind, std::string_view text, std::string_view trace) {
    if (Application* application = Application::Running()) {
        application->GetLog().Write(kind, text, trace);
    } else {
        // Unlike an application's log, this prints Info too.
        PrintLines(kind, text, trace);
        TellProcessListener(kind, text, trace);
    }
}

}  // namespace

int Log::Listen(Listener listener) {
    std::lock_guard lock(_mutex);
    // Ids start at 1 and aren't given out again after Unlisten.
    _listeners.emplace_back(++_lastId, std::move(listener));
    return _lastId;
}

void Log::ListenToProcess(Listener listener) {
    ProcessListener() = std::move(listener);
}

void Log::Unlisten(int id) {
    std::lock_guard lock(_mutex);
    std::erase_if(_listeners, [id](const auto& entry) { return entry.first == id; });
}

void Log::Write(LogKind kind, std::string_view text, std::string_view trace) {
    if (!_quiet && kind != LogKind::Info) PrintLines(kind, text, trace);
    TellProcessListener(kind, text, trace);
    std::vector<std::pair<int, Listener>> listeners;
    {
        std::lock_guard lock(_mutex);
        // Copied so that no lock is held during the calls: a listener may itself log, listen or
        // unlisten, and one thread can't lock _mutex twice. A listener removed meanwhile may still
        // get this line.
        listeners = _listeners;
    }
    for (const auto& [id, listener] : listeners) listener(std::string(text), std::string(trace), kind);
}

void LogInfo(std::string_view text) {
    Write(LogKind::Info, text, {});
}
void LogWarning(std::string_view text) {
    Write(LogKind::Warning, text, {});
}
void LogError(std::string_view text) {
    Write(LogKind::Error, text, CurrentTrace());
}

// A full disk fails every writer, and most pass on only the system's message. The details go to the log's file.
void LogHandledError(std::string_view text) {
    // The text is all there is to go by: "save failed: No space left on device" holds the message
    // of ENOSPC.
    for (int code : {ENOSPC, EDQUOT}) {
        if (text.find(std::generic_category().message(code)) == text.npos) continue;
        LogInfo(text);
        return ReportFullDisk();
    }
    Write(LogKind::Error, text, {});
}

void LogCurrentException() {
    std::string text = "unknown";
    try {
        // Throwing it again is the way to learn its type. This doesn't pass through __cxa_throw,
        // so the trace of the first throw stays.
        std::rethrow_exception(std::current_exception());
    } catch (const std::exception& error) {
        if (IsFullDisk(error)) return ReportFullDisk();
        text = fmt::format("{}: {}", Demangled(typeid(error).name()), error.what());
    } catch (...) {
    }
    Write(LogKind::Exception, text, TraceOfLastThrow());
}

std::string FunctionNameAt(const void* code) {
    Dl_info info{};
    return dladdr(code, &info) && info.dli_sname ? ShortName(Demangled(info.dli_sname)) : "";
}

std::string CurrentTrace() {
    Frames frames;
    frames.count = backtrace(frames.addresses.data(), static_cast<int>(frames.addresses.size()));
    return Print(frames);
}

std::string TraceOfLastThrow() {
    return Print(lastThrow);
}

}  // namespace vellicor::engine

// Every throw passes here, and leaves the trace that its log line will show.
extern "C" void __cxa_throw(void* thrown, std::type_info* type, void (*destructor)(void*)) {
    using vellicor::engine::lastThrow;
    using Throw = void (*)(void*, std::type_info*, void (*)(void*));
    // RTLD_NEXT finds the runtime's own function behind this one; it is looked up once.
    static const auto real = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    lastThrow.count = backtrace(lastThrow.addresses.data(), static_cast<int>(lastThrow.addresses.size()));
#ifdef VELLICOR_SANITIZED
    // The throw abandons stack frames without returning from them. Unless the sanitizer hears of
    // it, its old marks on the stack could raise false alarms.
    __asan_handle_no_return();
#endif
    real(thrown, type, destructor);
    std::abort();
}
