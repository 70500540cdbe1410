/*
 * Takes pictures from the GL frame, lays several out on one sheet and writes them as PNG files.
 * Pixels are kept from the top row down and without padding, which the copying and the PNG writer
 * both rely on.
 */
#include "tests/support/Picture.h"

#include <GLES3/gl3.h>
#include <png.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace vellicor::tests {

Picture Picture::OfScreen(int width, int height, int left, int bottom) {
    Picture picture{width, height, std::vector<Pixel>(static_cast<size_t>(width) * height)};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(left, bottom, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
    // Plain pointers and memcpy, since tests are built without optimisation and a screen has millions of pixels.
    Pixel* const pixels = picture.Pixels.data();
    const size_t rowBytes = width * sizeof(Pixel);
    std::vector<Pixel> row(width);
    // GL gives the bottom row first, so rows are swapped from the outside in. With a height of 5,
    // rows 0 and 4 change places, then 1 and 3, and row 2 stays.
    for (int y = 0; y < height / 2; ++y) {
        Pixel *upper = pixels + y * width, *lower = pixels + (height - 1 - y) * width;
        std::memcpy(row.data(), upper, rowBytes);
        std::memcpy(upper, lower, rowBytes);
        std::memcpy(lower, row.data(), rowBytes);
    }
    for (Pixel *pixel = pixels, *end = pixels + picture.Pixels.size(); pixel != end; ++pixel) {
        pixel->a = 255;  // a screen has no holes
    }
    return picture;
}

// Needs at least one picture, since the divisions below go by the cell width and the number of
// rows.
Picture Picture::SideBySide(const std::vector<Picture>& pictures) {
    constexpr int Gap = 12, WidestRow = 2600;
    int cellWidth = 0, cellHeight = 0;
    for (const Picture& picture : pictures) {
        cellWidth = std::max(cellWidth, picture.Width + Gap);
        cellHeight = std::max(cellHeight, picture.Height + Gap);
    }
    const int count = static_cast<int>(pictures.size());
    // Five pictures 600 wide make cells of 612, so four fit in a row and two rows are needed.
    // Spread evenly that is three columns, on a sheet 1848 wide. A picture wider than the limit
    // still gets a column.
    const int mostColumns = std::max(1, WidestRow / cellWidth);
    const int rows = (count + mostColumns - 1) / mostColumns, columns = (count + rows - 1) / rows;
    Picture sheet{columns * cellWidth + Gap, rows * cellHeight + Gap};
    // The dark grey shows in the gaps and beside pictures that are smaller than their cell.
    sheet.Pixels.assign(static_cast<size_t>(sheet.Width) * sheet.Height, {60, 60, 66, 255});
    for (int i = 0; i < count; ++i) {
        const Picture& picture = pictures[i];
        const int left = i % columns * cellWidth + Gap, top = i / columns * cellHeight + Gap;
        for (int y = 0; y < picture.Height; ++y) {
            std::copy_n(&picture.At(0, y), picture.Width, sheet.Pixels.begin() + (top + y) * sheet.Width + left);
        }
    }
    return sheet;
}

void Picture::SavePng(const std::string& path) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(Width);
    image.height = static_cast<png_uint_32>(Height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // A row stride of 0 tells libpng that the rows follow each other without padding.
    if (!png_image_write_to_file(&image, path.c_str(), 0, Pixels.data(), 0, nullptr)) {
        throw std::runtime_error(path + ": " + image.message);
    }
}

bool Picture::KeepsAny() {
    return std::getenv("VELLICOR_PICTURES") != nullptr;
}

void Picture::Keep(const std::string& name) const {
    // The check comes first because getenv returns null for an unset variable, and no string can
    // be made from that.
    if (KeepsAny()) SavePng(std::getenv("VELLICOR_PICTURES") + ("/" + name + ".png"));
}

}  // namespace vellicor::tests
