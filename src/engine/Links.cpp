/*
 * Removes a symbolic link but not its target; other files and failures are passed over silently.
 */
#include "engine/Links.h"

#include <filesystem>

namespace vellicor::engine {

void RemoveLink(const std::string& path) {
    std::error_code ignored;
    if (std::filesystem::is_symlink(path, ignored)) std::filesystem::remove(path, ignored);
}

}  // namespace vellicor::engine
