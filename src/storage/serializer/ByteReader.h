#pragma once

#include <algorithm>
#include <cstring>

#include "storage/serializer/RecordPlan.h"

namespace vellicor::storage {

// Walks over bytes and never leaves them.
class ByteReader {
public:
    explicit ByteReader(ByteView data) : _start(data.data()), _at(_start), _end(_start + data.size()) {}

    size_t Offset() const { return static_cast<size_t>(_at - _start); }
    size_t Left() const { return static_cast<size_t>(_end - _at); }

    const uint8_t* Take(size_t size) {
        if (size > Left()) ThrowEnd();
        return std::exchange(_at, _at + size);
    }
    template <class Number>
    Number Read() {
        Number number;
        std::memcpy(&number, Take(sizeof number), sizeof number);
        return number;
    }

    // Passing over what nobody reads may end early: the data is then taken as cut there.
    void Skip(size_t size) { _at += std::min(size, Left()); }
    size_t SkipCount() {
        if (Left() >= 2) return Read<uint16_t>();
        _at = _end;
        return 0;
    }

private:
    [[noreturn]] void ThrowEnd() const {
        throw RecordError("[Serializer] The data ends too early, at " + std::to_string(_end - _start));
    }

    const uint8_t* _start;
    const uint8_t* _at;
    const uint8_t* _end;
};

}  // namespace vellicor::storage
