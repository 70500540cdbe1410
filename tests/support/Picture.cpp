#include "tests/support/Picture.h"

#include <GLES3/gl3.h>
#include <png.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace vellicor::tests {

Picture Picture::OfScreen(int width, int height) {
    Picture picture{width, height, std::vector<Pixel>(static_cast<size_t>(width) * height)};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
    for (int y = 0; y < height / 2; ++y) {
        std::swap_ranges(picture.Pixels.begin() + y * width, picture.Pixels.begin() + (y + 1) * width,
                         picture.Pixels.begin() + (height - 1 - y) * width);
    }
    for (Pixel& pixel : picture.Pixels) pixel.a = 255;  // a screen has no holes
    return picture;
}

void Picture::SavePng(const std::string& path) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(Width);
    image.height = static_cast<png_uint_32>(Height);
    image.format = PNG_FORMAT_RGBA;
    if (!png_image_write_to_file(&image, path.c_str(), 0, Pixels.data(), 0, nullptr)) {
        throw std::runtime_error(path + ": " + image.message);
    }
}

bool Picture::KeepsAny() {
    return std::getenv("VELLICOR_PICTURES") != nullptr;
}

void Picture::Keep(const std::string& name) const {
    if (KeepsAny()) SavePng(std::getenv("VELLICOR_PICTURES") + ("/" + name + ".png"));
}

}  // namespace vellicor::tests
