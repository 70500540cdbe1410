/*
 * Reads and writes whole files and handles the errors around them. WriteWholeFile fills a new file
 * under a name from UnfinishedPath and renames it over the target; the common ending of such names
 * lets RemoveUnfinishedFiles find leftovers. A full disk is reported before the error goes on to
 * the caller.
 */
#include "engine/Files.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <system_error>

#include "engine/Application.h"
#include "engine/Log.h"

namespace vellicor::engine {

namespace {

namespace fs = std::filesystem;
using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

constexpr std::string_view UnfinishedEnding = ".vellicor-unfinished";

// Call it straight after the failing function, before anything else changes errno.
[[noreturn]] void Fail(const std::string& path) {
    throw std::system_error(errno, std::generic_category(), path);
}

File Open(const std::string& path, const char* mode) {
    File file(std::fopen(path.c_str(), mode), &std::fclose);
    if (!file) Fail(path);
    return file;
}

}  // namespace

std::vector<uint8_t> ReadWholeFile(const std::string& path) {
    File file = Open(path, "rb");
    std::vector<uint8_t> bytes;
    std::error_code unknown;
    uintmax_t expected = fs::file_size(path, unknown);
    size_t read = 0;
    do {
        // One byte more than the expected size lets a single read reach the end: a 100-byte file
        // gets 101 bytes, reads 100 and sets feof. A file of unknown size, or one that outgrew it,
        // continues in steps of 65536.
        bytes.resize(bytes.size() + (unknown || bytes.size() >= expected ? 65536 : static_cast<size_t>(expected) + 1));
        size_t now = std::fread(bytes.data() + read, 1, bytes.size() - read, file.get());
        if (std::ferror(file.get())) Fail(path);
        read += now;
    } while (!std::feof(file.get()));
    bytes.resize(read);
    return bytes;
}

void WriteWholeFile(const std::string& path, std::span<const uint8_t> bytes) {
    const std::string beside = UnfinishedPath(path);
    try {
        std::remove(beside.c_str());  // whoever can foresee the name may have put a link there
        File file = Open(beside, "wbx");
        bool written = std::fwrite(bytes.data(), 1, bytes.size(), file.get()) == bytes.size();
        // Closing writes out what is still buffered, so it can fail as well. release keeps the
        // unique_ptr from closing twice.
        if (std::fclose(file.release()) != 0 || !written) Fail(beside);
        fs::rename(beside, path);
    } catch (const std::exception& error) {
        std::error_code ignored;
        fs::remove(beside, ignored);
        if (IsFullDisk(error)) ReportFullDisk();
        throw;
    }
}

std::string UnfinishedPath(const std::string& path) {
    static std::atomic<int> count = 0;
    // The count separates threads that write the same file at once.
    return path + "." + std::to_string(++count) + std::string(UnfinishedEnding);
}

void RemoveUnfinishedFiles(const std::string& folder) {
    std::error_code error, ignored;
    for (fs::recursive_directory_iterator file(folder, error), end; !error && file != end; file.increment(error)) {
        if (file->path().native().ends_with(UnfinishedEnding)) fs::remove(file->path(), ignored);
    }
}

bool IsFullDisk(const std::exception& error) {
    const auto* failure = dynamic_cast<const std::system_error*>(&error);
    return failure && (failure->code() == std::errc::no_space_on_device ||
                       failure->code() == std::error_condition(EDQUOT, std::generic_category()));
}

void ReportFullDisk() {
    struct FullDisk {
        std::atomic<bool> IsReported = false;
    };
    // exchange returns the old value, so only one of several racing threads logs. Without a
    // running application there is no flag, and each call logs.
    if (Application::Running() && App().Shared<FullDisk>().IsReported.exchange(true)) return;
    LogWarning("the disk is full: new progress can't be saved until there is room again");
}

std::span<const uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::string_view TextOf(std::span<const uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

bool StaysInFolder(std::string_view relativePath) {
    fs::path path(relativePath);
    int depth = 0;
    for (const fs::path& part : path) {
        if (part == "..") --depth;
        if (part != ".." && part != "." && !part.empty()) ++depth;
        // Checked after each part, so "a/../../b" fails at -1 even though it would end at 0.
        if (depth < 0) return false;
    }
    // Depth 0 means that the path is empty or names the folder itself, as "." and "a/.." do.
    return depth > 0 && !path.has_root_path();
}

}  // namespace vellicor::engine
