#include "engine/drawing/UploadRgba.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>
#include <vector>

namespace vellicor::engine {

namespace {

// Averages on the processor, which takes a fraction of the time that a software driver needs to draw the levels. Such a
// driver also remembers what a context has drawn into, and makes every other context wait each time it uses that.
void UploadMipmaps(int width, int height, const uint8_t* pixels) {
    std::vector<uint8_t> larger, smaller;
    const uint8_t* from = pixels;
    for (int level = 1; width > 1 || height > 1; ++level) {
        const int right = width > 1 ? 4 : 0, up = height > 1 ? width * 4 : 0, row = width * 4;
        width = std::max(1, width / 2), height = std::max(1, height / 2);
        smaller.resize(static_cast<size_t>(width * height * 4));
        uint8_t* to = smaller.data();
        for (int y = 0; y < height; ++y) {
            const uint8_t* in = from + 2 * y * row;
            for (int x = 0; x < width; ++x, in += 8, to += 4) {
                for (int c = 0; c < 4; ++c) {
                    to[c] = static_cast<uint8_t>((in[c] + in[c + right] + in[c + up] + in[c + up + right] + 2) / 4);
                }
            }
        }
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, smaller.data());
        larger.swap(smaller);
        from = larger.data();
    }
}

}  // namespace

void UploadRgba(int width, int height, const uint8_t* pixels, bool withMipmaps) {
    // A driver that learns of the smaller levels only as they come keeps the largest one twice.
    const int levels = withMipmaps ? std::bit_width(static_cast<unsigned>(std::max(width, height))) : 1;
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
    if (!pixels) return;
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    if (withMipmaps) UploadMipmaps(width, height, pixels);
}

}  // namespace vellicor::engine
