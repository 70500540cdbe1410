#pragma once

#include "net/kiv/KivStream.h"

namespace vellicor::net {

// Decode one body from the stream's position. `length` is only what the package claims: they return fewer bytes if the
// body is shorter, and allocate no more than the stream's content can fill. A damaged body throws.
struct KivExtractors {
    static Bytes Raw(KivStream& stream, uint32_t length);
    static Bytes Gzip(KivStream& stream, uint32_t length);
    static Bytes Lz4(KivStream& stream, uint32_t length, uint32_t lengthCompressed);
};

}  // namespace vellicor::net
