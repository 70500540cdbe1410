#include "storage/local/KeepUnreadable.h"

#include <fmt/format.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/Log.h"

namespace vellicor::storage {

void KeepUnreadable(const std::string& path) {
    struct stat status{};
    if (stat(path.c_str(), &status) != 0 || status.st_size == 0) return;
    const std::string kept = fmt::format("{}.unreadable-{}", path, status.st_mtime);
    std::error_code error;
    std::filesystem::create_hard_link(path, kept, error);
    if (error == std::errc::file_exists) return;
    const std::string outcome = error ? "can't be kept: " + error.message() : "is kept as " + kept;
    engine::LogWarning(fmt::format("{} can't be read by this version of the game. It {}", path, outcome));
}

}  // namespace vellicor::storage
