#pragma once

#include <fmt/format.h>

#include <string>

#include "core/data/HashUtils.h"
#include "storage/serializer/JexoSerializer.h"

// The form in which a record lies on the disk and reaches other devices, for the tests that hold it still.
namespace vellicor::tests {

// All bytes of its container, as in "010b00".
std::string HexOf(const auto& record) {
    return core::HashUtils::HashToString(storage::JexoSerializer::Serialize(record), true, false);
}

// As in "type 12, 32 bytes, class 5": the type of the container, the size of its descriptions and the class of its root.
std::string FrameOf(const auto& record) {
    const storage::Bytes bytes = storage::JexoSerializer::Serialize(record);
    return fmt::format("type {}, {} bytes, class {}", bytes[1], bytes[9], bytes[19 + bytes[9]]);
}

}  // namespace vellicor::tests
