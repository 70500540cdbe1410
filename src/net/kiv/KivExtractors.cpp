/*
 * Unpacks package bodies that are stored plain, as gzip or as an LZ4 block, into a new byte array.
 * The claimed length serves as an upper limit, never as a size to allocate unchecked. Lz4 reads
 * its block through Raw, while Gzip pulls from the stream piece by piece.
 */
#include "net/kiv/KivExtractors.h"

#include <fmt/format.h>
#include <lz4.h>
#include <zlib.h>

#include <algorithm>
#include <stdexcept>

namespace vellicor::net {

Bytes KivExtractors::Raw(KivStream& stream, uint32_t length) {
    Bytes body(std::min<uint64_t>(length, stream.Left()));
    stream.Read(body);
    return body;
}

Bytes KivExtractors::Gzip(KivStream& stream, uint32_t length) {
    z_stream inflater{};
    if (inflateInit2(&inflater, MAX_WBITS + 16) != Z_OK) throw std::bad_alloc();
    // Frees the inflater's state on return and on a throw alike.
    std::unique_ptr<z_stream, int (*)(z_stream*)> owner(&inflater, &inflateEnd);

    Bytes body;
    uint8_t packed[4096], piece[16384];
    for (int result = Z_OK; result == Z_OK && body.size() < length;) {
        if (inflater.avail_in == 0) {
            inflater.next_in = packed;
            inflater.avail_in = static_cast<uInt>(stream.Read(packed));
        }
        inflater.next_out = piece;
        // For a length of 40000 the output room is at most 16384, 16384 and then 7232 bytes, so
        // the body can't outgrow the claim.
        inflater.avail_out = static_cast<uInt>(std::min<uint64_t>(sizeof piece, length - body.size()));
        result = inflate(&inflater, Z_NO_FLUSH);
        // Z_BUF_ERROR is let through: it comes when the stream has run out, and ends the loop with
        // a short body.
        if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR) {
            throw std::runtime_error(std::string("the gzip body is damaged: ") + (inflater.msg ? inflater.msg : ""));
        }
        body.insert(body.end(), piece, inflater.next_out);
    }
    return body;
}

Bytes KivExtractors::Lz4(KivStream& stream, uint32_t length, uint32_t lengthCompressed) {
    Bytes block = Raw(stream, lengthCompressed);
    if (block.size() != lengthCompressed || lengthCompressed > LZ4_MAX_INPUT_SIZE) {
        throw std::runtime_error("read compressed bytes count not equals to required");
    }
    constexpr uint64_t BestRatio = 255;
    // A 10-byte block that claims 1000000 bytes gets a buffer of 2550, and then fails one of the
    // checks below.
    Bytes body(std::min<uint64_t>({length, lengthCompressed * BestRatio, LZ4_MAX_INPUT_SIZE}));
    int size = LZ4_decompress_safe(reinterpret_cast<const char*>(block.data()), reinterpret_cast<char*>(body.data()),
                                   static_cast<int>(block.size()), static_cast<int>(body.size()));
    if (size < 0) throw std::runtime_error(fmt::format("LZ4 decompress failed, code={}", size));
    // Unlike the other two, this one throws on a body shorter than claimed.
    if (static_cast<uint32_t>(size) != length) {
        throw std::runtime_error(fmt::format("Decompressed size {} != {}", size, length));
    }
    return body;
}

}  // namespace vellicor::net
