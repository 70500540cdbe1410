#pragma once

#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

namespace vellicor::engine {

// Plain values one after the other, as this machine stores them: bundles are built where they are used.
class ByteWriter {
public:
    template <class T>
    void Put(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        _bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void PutText(std::string_view text) {
        Put(static_cast<uint32_t>(text.size()));
        _bytes.append(text);
    }
    std::string& Bytes() { return _bytes; }

private:
    std::string _bytes;
};

// Reads them back. What lies beyond the end reads as zeros and makes the whole invalid.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : _rest(bytes) {}

    template <class T>
    T Get() {
        T value{};
        if (_rest.size() < sizeof value) {
            _valid = false;
            _rest = {};
        } else {
            std::memcpy(&value, _rest.data(), sizeof value);
            _rest.remove_prefix(sizeof value);
        }
        return value;
    }
    std::string GetText() {
        auto size = Get<uint32_t>();
        if (size > _rest.size()) {
            _valid = false;
            return {};
        }
        std::string text(_rest.substr(0, size));
        _rest.remove_prefix(size);
        return text;
    }
    std::string_view Rest() const { return _rest; }
    bool Valid() const { return _valid; }

private:
    std::string_view _rest;
    bool _valid = true;
};

}  // namespace vellicor::engine
