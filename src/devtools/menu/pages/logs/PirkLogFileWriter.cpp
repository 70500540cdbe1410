/*
 * Gathers lines in memory and lets one thread append them to the auto-log file at a fixed
 * interval. AutoSave fills the queue and starts the thread, Run sleeps between batches, and
 * WritePending takes the queue and writes it. When the file would grow past its limit, it becomes
 * the old file and a new one is begun.
 */
#include "devtools/menu/pages/logs/PirkLogFileWriter.h"

#include <algorithm>
#include <fstream>
#include <utility>

#include "core/threading/BackgroundWork.h"
#include "devtools/menu/PirkUtils.h"
#include "engine/Links.h"

namespace vellicor::devtools {

namespace {

std::ofstream OpenToAppend(const std::filesystem::path& path) {
    std::error_code ignored;
    std::filesystem::create_directories(path.parent_path(), ignored);
    // Without this, opening the path would write into the target of a link.
    RemoveLink(path);
    return std::ofstream(path, std::ios::app | std::ios::binary);
}

size_t CharactersOf(const std::string& text) {
    // Skips the continuation bytes of UTF-8, which have the form 10xxxxxx. A letter of two bytes
    // counts once.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

}  // namespace

PirkLogFileWriter::~PirkLogFileWriter() {
    if (!IsLogThreadRunSynced()) return;
    // The thread is joined first, so that two threads never write the file at the same time. The
    // empty token below never asks for a stop.
    StopAutoLogThread();
    WritePending({});
}

void PirkLogFileWriter::AutoSave(std::string line, std::chrono::milliseconds interval) {
    if (line.empty()) return;
    {
        std::lock_guard lock(_mutex);
        _pending.push_back(std::move(line));
    }
    if (!_thread.joinable()) _thread = std::jthread([this, interval](std::stop_token stop) { Run(stop, interval); });
}

void PirkLogFileWriter::ManualSave(std::string text) const {
    if (text.empty()) return;
    // The task owns its path and text, so it doesn't need the writer to stay alive.
    core::BackgroundWork::Run(
        [path = _directory / PirkUtils::GenLogFileName(), text = std::move(text)] { OpenToAppend(path) << text; });
}

void PirkLogFileWriter::Run(std::stop_token stop, std::chrono::milliseconds interval) {
    // Guards no data; the wait merely needs a lock. A stop request wakes the wait early.
    std::mutex sleeping;
    std::unique_lock lock(sleeping);
    std::condition_variable_any alarm;
    while (!alarm.wait_for(lock, stop, interval, [&] { return stop.stop_requested(); })) WritePending(stop);
}

// A failure or a stop drops the rest of the batch.
void PirkLogFileWriter::WritePending(std::stop_token stop) {
    std::vector<std::string> lines;
    {
        std::lock_guard lock(_mutex);
        lines.swap(_pending);
    }
    if (lines.empty()) return;

    const std::filesystem::path path = _directory / AutoLogName;
    std::ofstream file = OpenToAppend(path);
    std::error_code error;
    // Asked after opening, which creates a missing file, so a new one gives 0 and no error.
    size_t size = std::filesystem::file_size(path, error);
    for (const std::string& line : lines) {
        if (!file || error || stop.stop_requested()) return;
        const size_t length = CharactersOf(line);
        if (size + length > AutoLogSizeLimit) {
            file.close();
            // The rename replaces an earlier old file, so at most two auto-log files remain.
            std::filesystem::rename(path, _directory / OldAutoLogName, error);
            if (error) return;
            file = OpenToAppend(path);
            size = 0;
        }
        file << line;
        size += length;
    }
}

}  // namespace vellicor::devtools
