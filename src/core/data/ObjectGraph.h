#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::core {

// A value that can't be written, or bytes that can't be read.
class SerializationError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Whole graphs of described objects as bytes: all their fields by name, with their classes, and an object that is
// reached twice only once. Besides the classes that fields declare, only those known to the registry of assets are
// written and made again.
struct ObjectGraph {
    static std::vector<uint8_t> Write(const void* value, const ValueType& type);
    // Bytes after the graph's end don't matter. A root of another type throws std::bad_cast.
    static void Read(std::span<const uint8_t> bytes, void* value, const ValueType& type);
};

}  // namespace vellicor::core
