/*
 * Appends lines with their time to a file, and does nothing if the path was empty or the file
 * could not be opened.
 */
#include "host/LocalLog.h"

#include <filesystem>

#include "engine/DateTime.h"
#include "engine/Links.h"

namespace vellicor::host {

namespace {
constexpr uintmax_t LargestSize = 5'000'000;
}

LocalLog::LocalLog(const std::string& path) {
    if (path.empty()) return;
    RemoveLink(path);
    std::error_code missing;
    uintmax_t size = std::filesystem::file_size(path, missing);
    // Checked at opening alone: a file of exactly 5,000,000 bytes is still appended to, and with
    // one byte more it starts empty.
    bool isLarge = !missing && size > LargestSize;
    _file.open(path, isLarge ? std::ios::trunc : std::ios::app);
}

void LocalLog::Write(std::string_view line) {
    if (!_file.is_open()) return;
    std::string time = engine::DateTime::UtcNow().Format("yyyy-MM-dd HH:mm:ss.fff");
    std::lock_guard lock(_mutex);
    // endl also flushes, so the line doesn't wait in the stream's buffer, where a crash would lose
    // it.
    _file << time << ' ' << line << std::endl;
}

}  // namespace vellicor::host
