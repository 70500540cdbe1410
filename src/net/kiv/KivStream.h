#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <variant>

#include "net/kiv/HashValue.h"
#include "storage/Bytes.h"

namespace vellicor::net {

using storage::Bytes;
using storage::ByteView;

// Bytes that can be read at any place. Failures throw.
class KivStream {
public:
    virtual ~KivStream() = default;

    uint64_t Length() const { return _length; }
    uint64_t Position() const { return _position; }
    uint64_t Left() const { return _length - _position; }
    void Seek(uint64_t position);
    size_t Read(std::span<uint8_t> buffer);  // returns less than the buffer's size only at the end

protected:
    virtual void ReadAt(uint64_t position, std::span<uint8_t> buffer) = 0;
    uint64_t _length = 0;

private:
    uint64_t _position = 0;
};

class NativeBufferStream : public KivStream {
public:
    explicit NativeBufferStream(ByteView borrowed) : _data(borrowed) { _length = _data.size(); }
    explicit NativeBufferStream(Bytes&& owned) : _owned(std::move(owned)), _data(_owned) { _length = _data.size(); }

private:
    void ReadAt(uint64_t position, std::span<uint8_t> buffer) override;

    Bytes _owned;
    ByteView _data;
};

// A package as a reader is given it: the path of its file, its bytes, or a stream. For parameters only.
class KivInput {
public:
    KivInput(std::string path) : _source(std::move(path)) {}
    KivInput(const char* path) : _source(std::string(path)) {}
    KivInput(ByteView bytes) : _source(bytes) {}
    KivInput(const Bytes& bytes) : _source(ByteView(bytes)) {}
    template <std::derived_from<KivStream> Stream>
    KivInput(std::shared_ptr<Stream> stream) : _source(std::move(stream)) {}

    // These throw KivFailure for a missing input. The second copies borrowed bytes, for a reader that outlives the call.
    std::shared_ptr<KivStream> Open() const;
    std::shared_ptr<KivStream> OpenToKeep() const;

private:
    std::variant<std::string, ByteView, std::shared_ptr<KivStream>> _source;
};

// A resource or category, given by its name or by the hash of it.
struct KivKey {
    KivKey(uint32_t hash) : Hash(hash) {}
    KivKey(std::string_view name) : Hash(HashValue::Hash(name)), IsEmptyName(name.empty()) {}
    KivKey(const std::string& name) : KivKey(std::string_view(name)) {}
    KivKey(const char* name) : KivKey(std::string_view(name)) {}

    uint32_t Hash;
    bool IsEmptyName = false;
};

}  // namespace vellicor::net
