#include "storage/local/Disk.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <limits>
#include <system_error>

#include "storage/local/AnalyticEvents.h"

namespace vellicor::storage {

namespace {

template <class Call>
auto Checked(Call call, const char* what) {
    auto result = call();
    while (result < 0 && errno == EINTR) result = call();
    if (result < 0) throw std::system_error(errno, std::generic_category(), what);
    return result;
}

}  // namespace

File File::Open(const std::string& path, int flags) {
    return File(Checked([&] { return open(path.c_str(), flags | O_CLOEXEC, 0644); }, path.c_str()));
}

File::~File() {
    if (_descriptor >= 0) close(_descriptor);
}

void File::Write(ByteView bytes) {
    while (!bytes.empty()) {
        ssize_t written = Checked([&] { return write(_descriptor, bytes.data(), bytes.size()); }, "write");
        bytes = bytes.subspan(static_cast<size_t>(written));
    }
}

Bytes File::ReadAll() {
    struct stat status{};
    Checked([&] { return fstat(_descriptor, &status); }, "fstat");
    Bytes bytes(static_cast<size_t>(status.st_size));
    size_t size = 0;
    while (size < bytes.size()) {
        ssize_t part = Checked([&] { return read(_descriptor, bytes.data() + size, bytes.size() - size); }, "read");
        if (part == 0) break;
        size += static_cast<size_t>(part);
    }
    bytes.resize(size);
    return bytes;
}

int64_t Disk::GetAvailableBytes() const {
    try {
        return _askAvailableBytes();
    } catch (const std::exception& error) {
        _analytic->SendDiskSpaceCheckFailure(error.what());
        return std::numeric_limits<int64_t>::max();
    }
}

void Disk::Flush(const File& file) {
    Checked([&] { return fsync(file.Descriptor()); }, "fsync");
}

}  // namespace vellicor::storage
