/*
 * Forwards entries of the application's log to an exception logger and limits repeats. OnCreated
 * sets this up once in a run by subscribing one of two filters, which both end in LogException.
 * The counts, the limit and the logger are shared by the whole run and guarded by one mutex.
 */
#include "platform/crash/JexoCrashlytics.h"

#include <mutex>
#include <unordered_map>

#include "engine/Application.h"
#include "engine/Scenes.h"

namespace vellicor::platform {

namespace {

// Traces that agree in their first 100 characters count as the same, whatever follows.
constexpr size_t KeyLength = 100;

struct ReportsOfRun {
    std::mutex mutex;
    std::shared_ptr<IJexoExceptionLogger> implementation = std::make_shared<JexoExceptionLoggerAndroid>();
    std::unordered_map<std::string, int> seenExceptions;  // by the start of their stack traces
    int spamCount = 2;
    bool isInitialized = false;
};

ReportsOfRun& OfRun() {
    return App().Shared<ReportsOfRun>();
}

}  // namespace

void JexoCrashlytics::OnCreated() {
    ReportsOfRun& run = OfRun();
    {
        std::lock_guard lock(run.mutex);
        if (run.isInitialized) return;
        run.isInitialized = true;
        run.spamCount = _spamCount;
    }
    App().GetScenes().Persist(GetNode());
    App().GetLog().Listen(_errorAsNonFatal ? LogErrorsAndExceptions : LogExceptions);
}

void JexoCrashlytics::SetImplementation(std::shared_ptr<IJexoExceptionLogger> implementation) {
    std::lock_guard lock(OfRun().mutex);
    OfRun().implementation = std::move(implementation);
}

void JexoCrashlytics::LogExceptions(const std::string& message, const std::string& stacktrace, LogKind kind) {
    if (kind == LogKind::Exception) LogException(message, stacktrace);
}

void JexoCrashlytics::LogErrorsAndExceptions(const std::string& message, const std::string& stacktrace, LogKind kind) {
    if (kind == LogKind::Exception || kind == LogKind::Error) LogException(message, stacktrace);
}

void JexoCrashlytics::LogException(const std::string& message, const std::string& stacktrace) {
    // What is logged while a report goes out would report itself.
    static thread_local bool isReporting = false;
    // The flag belongs to the thread, so reports from other threads still pass. What is dropped
    // here isn't counted either.
    if (isReporting) return;
    std::shared_ptr<IJexoExceptionLogger> implementation;
    int count = 0, spamCount = 0;
    {
        ReportsOfRun& run = OfRun();
        std::lock_guard lock(run.mutex);
        // The copy keeps this logger alive after the lock is released, even if SetImplementation
        // replaces it meanwhile.
        implementation = run.implementation;
        count = ++run.seenExceptions[stacktrace.substr(0, KeyLength)];
        spamCount = run.spamCount;
    }
    // With a spamCount of 2, occurrences 1 and 2 go out and the third and later ones are dropped.
    // With 1 or less only the first goes out, without the mark.
    if (count != 1 && count != spamCount) return;
    isReporting = true;
    Contain([&] { implementation->LogException((count == 1 ? "" : "[spam] ") + message, stacktrace); });
    isReporting = false;
}

}  // namespace vellicor::platform
