/*
 * Makes folders under the system's temporary one and removes them with their contents when their
 * objects die. ProcessFolder first clears away what dead processes left, then points TMPDIR at its
 * own folder, so that a TemporaryFolder made later lies inside it.
 */
#include "tests/support/TemporaryFolder.h"

#include <signal.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <string>
#include <system_error>

namespace vellicor::tests {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view Prefix = "vellicor-process-";  // and the process's id

void RemoveWhatKilledProcessesLeft(const fs::path& folder) {
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored)) {
        const std::string name = entry.path().filename();
        // "vellicor-process-4321" gives 4321. A name without the prefix or the number gives 0,
        // which must not reach kill, where it means the caller's own process group.
        const int process = name.starts_with(Prefix) ? std::atoi(name.c_str() + Prefix.size()) : 0;
        // Signal 0 sends nothing and only asks whether the process exists. Other errors, such as
        // EPERM for another user's process, mean that it does, so its folder stays.
        if (process > 0 && kill(process, 0) != 0 && errno == ESRCH) fs::remove_all(entry.path(), ignored);
    }
}

}  // namespace

TemporaryFolder::TemporaryFolder() {
    std::string path = fs::temp_directory_path() / "vellicor-XXXXXX";
    // mkdtemp writes the chosen name over the six X in place.
    if (!mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), path);
    _path = path;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    fs::remove_all(_path, ignored);
}

ProcessFolder::ProcessFolder() {
    const fs::path shared = fs::temp_directory_path();
    RemoveWhatKilledProcessesLeft(shared);
    _path = shared / (std::string(Prefix) + std::to_string(getpid()));
    fs::create_directory(_path);
    setenv("TMPDIR", _path.c_str(), 1);
}

ProcessFolder::~ProcessFolder() {
    std::error_code ignored;
    fs::remove_all(_path, ignored);
}

}  // namespace vellicor::tests
