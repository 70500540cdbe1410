/*
 * Binds a listening Unix socket inside a fresh private folder and keeps a path-only descriptor of
 * the socket's file. The folder is deleted when the constructor ends, so from then on the socket
 * is reached through that descriptor and not by name.
 */
#include "services/server/LocalSocket.h"

#include <fcntl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <system_error>

namespace vellicor::services {

namespace {

namespace fs = std::filesystem;

int Checked(int result) {
    if (result < 0) throw std::system_error(errno, std::generic_category(), "the game's servers get no socket");
    return result;
}

// A folder that no other user can enter. It lies where the system has sockets, which has room when the disk is full.
class PrivateFolder {
public:
    PrivateFolder() {
        const char* runtime = std::getenv("XDG_RUNTIME_DIR");
        if (!runtime || *runtime != '/' || !Make(runtime)) Checked(Make(fs::temp_directory_path()) ? 0 : -1);
    }
    ~PrivateFolder() {
        std::error_code ignored;
        fs::remove_all(_path, ignored);
    }
    const std::string& Path() const { return _path; }

private:
    bool Make(const fs::path& parent) {
        _path = parent / "vellicor-XXXXXX";
        return mkdtemp(_path.data());
    }
    std::string _path;
};

}  // namespace

// Once the private constructor has run, the object counts as built, so the destructor closes the
// descriptor even if a later step throws.
LocalSocket::LocalSocket() : LocalSocket(Checked(socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0))) {
    const PrivateFolder folder;
    const storage::File opened = storage::File::Open(folder.Path(), O_PATH | O_DIRECTORY);
    const std::string name = "/proc/self/fd/" + std::to_string(opened.Descriptor()) + "/socket";
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    name.copy(address.sun_path, sizeof address.sun_path - 1);
    Checked(bind(_descriptor, reinterpret_cast<sockaddr*>(&address), sizeof address));
    Checked(listen(_descriptor, SOMAXCONN));
    // This must happen while the folder still exists. An O_PATH descriptor goes on referring to
    // the file after its name is removed.
    _place = storage::File::Open(name, O_PATH);
}

LocalSocket::~LocalSocket() {
    close(_descriptor);
}

}  // namespace vellicor::services
