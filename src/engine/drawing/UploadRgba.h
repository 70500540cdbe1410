#pragma once

#include <cstdint>

namespace vellicor::engine {

// Fills the texture that is bound in the calling thread's graphics context.
void UploadRgba(int width, int height, const uint8_t* pixels, bool withMipmaps);

}  // namespace vellicor::engine
