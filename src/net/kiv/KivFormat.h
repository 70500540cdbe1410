#pragma once

#include <cstdint>

#include "net/kiv/KivFailMessage.h"

// A package holds many resources, each known by the hash of its name. All numbers are little-endian and packed:
//
//     header | category entries | resource entries | bodies, in any order
namespace vellicor::net {

struct KivFormat {
    static constexpr uint16_t ResourceDefinition = 2020;
    static constexpr uint16_t Version = 1000, VersionV1_1 = 1100;
    static constexpr uint64_t HeaderSize = 13, CategoryHeaderSize = 6;
    static constexpr uint64_t ResourceHeaderSize = 12, ResourceHeaderV1_1Size = 16;
};

// The encoding of every body in a package. LZ4 is one raw block, and needs format 1.1.
enum class KivDataType : uint8_t { Uncompressed = 1, Compressed = 2, CompressedLz4 = 3 };

struct KivFileHeader {
    uint16_t ResourceDefinition = 0, FormatVersion = 0;
    uint8_t DataType = 0;
    uint32_t CategoriesCount = 0, ResourcesCount = 0;

    bool IsV1_1() const { return FormatVersion == KivFormat::VersionV1_1; }
    uint64_t ResourceHeaderSize() const {
        return IsV1_1() ? KivFormat::ResourceHeaderV1_1Size : KivFormat::ResourceHeaderSize;
    }
    // From the start of the package. The counts are unchecked, so the sums need 64 bits.
    uint64_t ResourceTableStart() const {
        return KivFormat::HeaderSize + KivFormat::CategoryHeaderSize * CategoriesCount;
    }
    uint64_t DataStart() const { return ResourceTableStart() + ResourceHeaderSize() * ResourcesCount; }

    // The marker, either version, and a data type of that version.
    bool IsValid(KivFailMessage& failMessage) const;
    // The marker and version 1.0. Its readers take every data type but gzip for raw.
    bool IsValidV1_0(KivFailMessage& failMessage) const;
};

struct KivCategoryHeader {
    uint32_t CategoryHashName = 0;
    uint16_t Count = 0;
};

struct KivResourceHeader {
    uint32_t NameHash = 0;
    uint32_t Offset = 0;            // from the start of the bodies
    uint32_t Length = 0;            // after decoding
    uint32_t LengthCompressed = 0;  // format 1.1 only
};

}  // namespace vellicor::net
