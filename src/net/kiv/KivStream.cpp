/*
 * Turns a path, a block of bytes or a ready stream into one seekable stream. The base class keeps
 * the position and limits each read to the bytes that are left, so a subclass only copies a range
 * that lies inside its length. A subclass must set _length before the first read.
 */
#include "net/kiv/KivStream.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "net/kiv/KivFailMessage.h"

namespace vellicor::net {

namespace {

// Keeps reading the file that it opened, also when a newer one takes its name.
class KivFileStream : public KivStream {
public:
    // Opened at its end, so that tellg gives the length, which stays fixed from then on.
    explicit KivFileStream(const std::string& path) : _path(path), _file(path, std::ios::binary | std::ios::ate) {
        if (!_file) throw std::runtime_error(path + " can't be opened");
        _length = static_cast<uint64_t>(_file.tellg());
    }

private:
    void ReadAt(uint64_t position, std::span<uint8_t> buffer) override {
        // Error flags left by a failed read would make the next seek and read fail too.
        _file.clear();
        _file.seekg(static_cast<std::streamoff>(position));
        _file.read(reinterpret_cast<char*>(buffer.data()), std::ssize(buffer));
        // A short read sets the fail flag as well, so a file that shrank after it was opened
        // throws here.
        if (!_file) throw std::runtime_error(_path + " can't be read");
    }

    std::string _path;
    std::ifstream _file;
};

}  // namespace

void KivStream::Seek(uint64_t position) {
    // The end itself is allowed, and a read there returns 0.
    if (position > _length) throw std::out_of_range("Seek out of range");
    _position = position;
}

size_t KivStream::Read(std::span<uint8_t> buffer) {
    // With 10 bytes left, a buffer of 16 gets 10. The position moves only after ReadAt returns, so
    // a read that throws leaves it unchanged.
    size_t count = std::min<uint64_t>(buffer.size(), Left());
    if (count > 0) ReadAt(_position, buffer.first(count));
    _position += count;
    return count;
}

void NativeBufferStream::ReadAt(uint64_t position, std::span<uint8_t> buffer) {
    std::ranges::copy(_data.subspan(position, buffer.size()), buffer.begin());
}

std::shared_ptr<KivStream> KivInput::Open() const {
    if (const auto* path = std::get_if<std::string>(&_source)) {
        std::error_code missing;
        if (path->empty()) throw KivFailure{{KivFailReason::InvalidPackageName}};
        // The overload with an error code makes a path that can't be examined count as not found
        // instead of throwing a filesystem error.
        if (!std::filesystem::is_regular_file(*path, missing)) throw KivFailure{{KivFailReason::PackageNotFound}};
        return std::make_shared<KivFileStream>(*path);
    }
    if (const auto* bytes = std::get_if<ByteView>(&_source)) {
        if (bytes->empty()) throw KivFailure{{KivFailReason::PackageBytesAreNull}};
        // Only borrows the bytes, so they must outlive the stream.
        return std::make_shared<NativeBufferStream>(*bytes);
    }
    const auto& stream = std::get<std::shared_ptr<KivStream>>(_source);
    if (!stream) throw KivFailure{{KivFailReason::PackageStreamIsNull}};
    return stream;
}

std::shared_ptr<KivStream> KivInput::OpenToKeep() const {
    const auto* bytes = std::get_if<ByteView>(&_source);
    // Empty bytes go to Open as well, which throws the reason for them.
    if (!bytes || bytes->empty()) return Open();
    return std::make_shared<NativeBufferStream>(Bytes(bytes->begin(), bytes->end()));
}

}  // namespace vellicor::net
