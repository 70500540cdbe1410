/*
 * Packs a buffer with a single deflate call and unpacks one piece by piece, joining the members of
 * a stream. Failures of zlib come back as an empty optional.
 */
#include "core/data/GZipUtils.h"

#include <zlib.h>

namespace vellicor::core {

namespace {

constexpr int GZipWindow = 15 + 16;  // the largest window, with gzip's header and checksum

// Frees zlib's state on every way out of DecompressFile. Stream must stay declared before Ready,
// whose initializer uses it.
struct Inflater {
    z_stream Stream{};
    bool Ready = inflateInit2(&Stream, GZipWindow) == Z_OK;
    ~Inflater() { inflateEnd(&Stream); }
};

}  // namespace

std::optional<GZipUtils::Bytes> GZipUtils::Compress(std::span<const uint8_t> bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GZipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) return {};
    // An upper limit for the packed size, so one call with Z_FINISH can reach the end of the
    // stream.
    Bytes packed(deflateBound(&stream, bytes.size()));
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    bool done = deflate(&stream, Z_FINISH) == Z_STREAM_END;
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return done ? std::optional(std::move(packed)) : std::nullopt;
}

std::optional<GZipUtils::Bytes> GZipUtils::DecompressFile(std::span<const uint8_t> bytes, size_t maxSize) {
    Inflater inflater;
    z_stream& stream = inflater.Stream;
    if (bytes.empty() || !inflater.Ready) return {};
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    Bytes unpacked;
    for (;;) {
        uint8_t piece[16384];
        stream.next_out = piece;
        stream.avail_out = sizeof piece;
        // With the input used up and nothing left to give, this returns Z_BUF_ERROR, which ends
        // the loop for a stream that is cut off.
        int result = inflate(&stream, Z_NO_FLUSH);
        unpacked.insert(unpacked.end(), piece, stream.next_out);
        // Tested after each piece, so the buffer passes the limit by at most 16384 bytes.
        if (unpacked.size() > maxSize) return {};
        if (result == Z_STREAM_END) {
            // A stream may go on with another member.
            bool goesOn = stream.avail_in > 1 && stream.next_in[0] == 0x1F && stream.next_in[1] == 0x8B;
            if (!goesOn) return unpacked;
            // Keeps the input position, so the next member is read from where the last one ended.
            inflateReset(&stream);
        } else if (result != Z_OK) {
            return {};  // no gzip, damaged, or cut off
        }
    }
}

}  // namespace vellicor::core
