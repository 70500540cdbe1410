#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace vellicor::core {

// Unpacks a PVRTC picture of 2 or 4 bits a pixel into RGBA bytes, for graphics cards that can't read it. Its sides are
// powers of two. Throws std::runtime_error when they aren't, or bytes are missing.
std::vector<uint8_t> DecodePvrtc(std::span<const uint8_t> data, int width, int height, int bitsPerPixel);

}  // namespace vellicor::core
