#pragma once

#include <cstddef>
#include <cstdint>

namespace vellicor::engine {

constexpr size_t RgbaBytes(int width, int height) {
    return static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
}

// Fills the texture that is bound in the calling thread's graphics context.
void UploadRgba(int width, int height, const uint8_t* pixels, bool withMipmaps);

}  // namespace vellicor::engine
