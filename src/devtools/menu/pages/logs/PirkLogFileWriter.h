#pragma once

#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace vellicor::devtools {

struct PirkLogConstants {
    static constexpr int LogToFileTimeoutMin = 1, LogToFileTimeoutMax = 60, LogToFileTimeoutDefault = 30;  // seconds
    static constexpr int MostSparedErrors = 5'000;  // the most that a limit which spares errors may be exceeded by
};

// Writes the log's files in the background. Call it from the main thread. It reports no failures, since a report
// would be another line to write.
class PirkLogFileWriter {
public:
    static constexpr const char* AutoLogName = "auto_logs.txt";
    static constexpr const char* OldAutoLogName = "auto_logs_old.txt";
    static constexpr size_t AutoLogSizeLimit = 0x400000;

    explicit PirkLogFileWriter(std::filesystem::path directory) : _directory(std::move(directory)) {}
    ~PirkLogFileWriter();  // writes the waiting lines, unless the auto-log was stopped

    // Queues a line for the auto-log file. If no thread runs, one starts and keeps this interval until it is stopped.
    void AutoSave(std::string line, std::chrono::milliseconds interval);
    // Ends the thread at once. Lines that still wait are written by the next one.
    void StopAutoLogThread() { _thread = {}; }
    bool IsLogThreadRunSynced() const { return _thread.joinable(); }

    // Writes the text to a file of its own, which is named after the current time.
    void ManualSave(std::string text) const;

private:
    void Run(std::stop_token stop, std::chrono::milliseconds interval);
    void WritePending(std::stop_token stop);

    const std::filesystem::path _directory;
    std::mutex _mutex;
    std::vector<std::string> _pending;
    std::jthread _thread;
};

}  // namespace vellicor::devtools
