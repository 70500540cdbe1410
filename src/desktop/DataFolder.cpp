#include "desktop/DataFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <stdexcept>
#include <system_error>

#include "engine/Files.h"

namespace vellicor::desktop {

namespace {

// Returns false if another game holds the folder, and goes on holding it: one whose window has just closed may still be
// saving. Where the file system knows no locks, the game starts without one.
bool Lock(int folder) {
    for (int tries = 0; flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++tries) {
        if (tries == 20) return false;
        usleep(100'000);
    }
    return true;
}

}  // namespace

DataFolder::DataFolder(std::filesystem::path path) : DataFolder(std::move(path), false) {}

// The lock is on the folder itself: it needs no room on the disk, and outlasts a wipe of the folder's content.
DataFolder::DataFolder(std::filesystem::path path, bool isTemporary)
    : _path(std::move(path)), _isTemporary(isTemporary) {
    std::error_code error;
    const mode_t usual = umask(077);  // what a player keeps is nobody else's business
    std::filesystem::create_directories(_path, error);
    umask(usual);
    if (!error && access(_path.c_str(), W_OK | X_OK) != 0) error.assign(errno, std::generic_category());
    if (!error) _lock = open(_path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_lock < 0) {
        if (!error) error.assign(errno, std::generic_category());
        throw std::runtime_error("its data can't be kept in " + _path.string() + ": " + error.message());
    }
    if (!Lock(_lock)) {
        close(_lock);
        throw std::runtime_error("it is already running with the data in " + _path.string() +
                                 ". Close that window, or give this one another folder with --data");
    }
    RemoveUnfinishedFiles(_path);
}

DataFolder::~DataFolder() {
    close(_lock);
    std::error_code ignored;
    if (_isTemporary) std::filesystem::remove_all(_path, ignored);
}

DataFolder DataFolder::OfThePlayer() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return DataFolder(std::filesystem::path(data) / "vellicor" / "files");
    const char* home = std::getenv("HOME");
    if (!home || !*home) throw std::runtime_error("there is no home folder to keep the game's data in: use --data");
    return DataFolder(std::filesystem::path(home) / ".local" / "share" / "vellicor" / "files");
}

DataFolder DataFolder::Temporary() {
    std::string path = std::filesystem::temp_directory_path() / "vellicor-XXXXXX";
    if (!mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), "no temporary folder: " + path);
    return DataFolder(path, true);
}

}  // namespace vellicor::desktop
