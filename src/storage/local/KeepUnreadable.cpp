/*
 * Gives a file a second hard link whose name carries its modification time, and warns about it
 * once per run of the application, however many files are affected.
 */
#include "storage/local/KeepUnreadable.h"

#include <fmt/format.h>
#include <sys/stat.h>

#include <atomic>
#include <filesystem>

#include "engine/Application.h"
#include "engine/Log.h"

namespace vellicor::storage {

namespace {

// After a newer version of the game, all records are unreadable at once.
void TellOnce() {
    struct UnreadableSaves {
        std::atomic<bool> AreTold = false;
    };
    // The exchange returns the old value, so of several threads only the first gets past it.
    if (Application::Running() && App().Shared<UnreadableSaves>().AreTold.exchange(true)) return;
    LogWarning(
        "This version of the game can't read all that was saved. The old files are kept beside the new ones, with "
        "names that end in .unreadable and a number.");
}

}  // namespace

void KeepUnreadable(const std::string& path) {
    struct stat status{};
    if (stat(path.c_str(), &status) != 0 || status.st_size == 0) return;
    std::error_code error;
    // Both names lead to the same bytes, so these stay when a save replaces the first name. An
    // unchanged file gives the same name again, and the call then ends quietly at file_exists.
    std::filesystem::create_hard_link(path, fmt::format("{}.unreadable-{}", path, status.st_mtime), error);
    if (error == std::errc::file_exists) return;
    error ? LogWarning(path + " can't be read, nor be kept: " + error.message()) : TellOnce();
}

}  // namespace vellicor::storage
