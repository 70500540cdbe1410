/*
 * Recomputes a bundle's CRC-32 values in place, first those of the entries, which stand in the
 * index, and last that of the index, because it covers the values just written.
 */
#pragma once

#include <zlib.h>

#include <cstring>
#include <string>

#include "engine/assets/ByteStream.h"

namespace vellicor::tests {

// Gives a damaged bundle the checksums that fit, as far as its index can be followed.
inline std::string Sealed(std::string bundle) {
    constexpr size_t ChecksumAt = 8, IndexSizeAt = 12, IndexAt = 16;
    if (bundle.size() < IndexAt) return bundle;
    const auto seal = [&](size_t at, std::string_view content) {
        const auto checksum =
            static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size()));
        std::memcpy(&bundle[at], &checksum, sizeof checksum);
    };
    uint32_t indexSize = 0;
    std::memcpy(&indexSize, &bundle[IndexSizeAt], sizeof indexSize);
    // substr cuts a damaged size at the end of the bundle; contents is then empty.
    const std::string_view index = std::string_view(bundle).substr(IndexAt, indexSize);
    const std::string_view contents = std::string_view(bundle).substr(IndexAt + index.size());
    for (engine::ByteReader reader(index); !reader.Rest().empty();) {
        for (int text = 0; text < 3; ++text) reader.GetText();
        const auto offset = reader.Get<uint64_t>(), packedSize = reader.Get<uint64_t>();
        reader.Get<uint64_t>();
        // The checksum starts where the unread index does: of 500 bytes, with 300 of contents and
        // 40 unread, that is 160.
        const size_t checksumAt = bundle.size() - contents.size() - reader.Rest().size();
        reader.Get<uint32_t>();
        if (!reader.Valid()) break;
        // substr throws for an offset beyond the end, so such an entry keeps its checksum.
        if (offset <= contents.size()) seal(checksumAt, contents.substr(offset, packedSize));
    }
    seal(ChecksumAt, index);
    return bundle;
}

}  // namespace vellicor::tests
