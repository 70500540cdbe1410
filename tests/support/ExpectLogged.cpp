/*
 * Keeps one locked record, shared by the whole process, of the warnings and errors that were
 * logged and of what tests announced. The listener that WatchLog registers fills the lines from
 * whichever thread logs, while ExpectLogged and AllowLogged fill the two lists. TakeLogComplaints
 * empties the record under the same lock and compares what it took out. Nothing is matched before
 * that, so an announcement may follow its line.
 */
#include "tests/support/ExpectLogged.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <utility>

#include "engine/Log.h"

namespace vellicor {

namespace {

struct LoggedLine {
    bool IsError = false;
    int Count = 0;
    std::string FirstTrace;
};

struct WatchedLog {
    std::mutex Mutex;
    std::map<std::string, LoggedLine> Lines;  // by their text
    std::vector<std::string> Expected, Allowed;
};

// A local static is made on first use, so it exists however early a thread logs or a test
// announces.
WatchedLog& TheWatchedLog() {
    static WatchedLog log;
    return log;
}

bool ContainsAny(const std::string& text, const std::vector<std::string>& parts) {
    return std::ranges::any_of(parts, [&](const std::string& part) { return text.find(part) != text.npos; });
}

}  // namespace

void ExpectLogged(std::string text) {
    WatchedLog& log = TheWatchedLog();
    std::lock_guard lock(log.Mutex);
    log.Expected.push_back(std::move(text));
}

void AllowLogged(std::string text) {
    WatchedLog& log = TheWatchedLog();
    std::lock_guard lock(log.Mutex);
    log.Allowed.push_back(std::move(text));
}

void tests::WatchLog() {
    Log::ListenToProcess([](const std::string& text, const std::string& trace, LogKind kind) {
        if (kind == LogKind::Info) return;
        WatchedLog& log = TheWatchedLog();
        std::lock_guard lock(log.Mutex);
        LoggedLine& line = log.Lines[text];
        // A text that came both as a warning and as an error counts as an error, whichever was
        // first.
        line.IsError |= kind != LogKind::Warning;
        // Repeats only raise the count, and the trace stays that of the first.
        if (line.Count++ == 0) line.FirstTrace = trace;
    });
}

std::vector<std::string> tests::TakeLogComplaints() {
    WatchedLog& log = TheWatchedLog();
    std::lock_guard lock(log.Mutex);
    const auto lines = std::exchange(log.Lines, {});
    const auto expected = std::exchange(log.Expected, {});
    const auto allowed = std::exchange(log.Allowed, {});

    std::vector<std::string> complaints;
    for (const auto& [text, line] : lines) {
        if (!line.IsError || ContainsAny(text, expected) || ContainsAny(text, allowed)) continue;
        complaints.push_back(fmt::format("Logged {}x without ExpectLogged: {}\n{}", line.Count, text, line.FirstTrace));
    }
    // The lines include warnings, so a warning can meet an announcement although it could not
    // cause a complaint above.
    for (const std::string& part : expected) {
        if (std::ranges::none_of(lines, [&](const auto& line) { return ContainsAny(line.first, {part}); }))
            complaints.push_back("Expected in the log, but never logged: " + part);
    }
    return complaints;
}

}  // namespace vellicor
