#pragma once

#include <optional>

#include "storage/local/Disk.h"

namespace vellicor::services {

// A listening Unix socket that only this process can reach, since its name goes as soon as it is bound. So a killed
// game leaves none behind, and no folder is too deep for a socket's path, which is short by nature.
class LocalSocket {
public:
    LocalSocket();  // throws std::system_error
    ~LocalSocket();
    LocalSocket(const LocalSocket&) = delete;
    LocalSocket& operator=(const LocalSocket&) = delete;

    int Descriptor() const { return _descriptor; }
    int Place() const { return _place->Descriptor(); }  // for WebTransfers::LocalRoute, while this object lives

private:
    explicit LocalSocket(int descriptor) : _descriptor(descriptor) {}

    const int _descriptor;
    std::optional<storage::File> _place;  // in the file system
};

}  // namespace vellicor::services
