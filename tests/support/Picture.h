#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace vellicor::tests {

// What the screen shows, row by row from the top.
struct Picture {
    struct Pixel {
        uint8_t r = 0, g = 0, b = 0, a = 0;
        bool operator==(const Pixel&) const = default;
    };

    int Width = 0;
    int Height = 0;
    std::vector<Pixel> Pixels;

    const Pixel& At(int x, int y) const { return Pixels.at(static_cast<size_t>(y) * Width + x); }

    // Of the current GL context's frame, before it is presented.
    static Picture OfScreen(int width, int height, int left = 0, int bottom = 0);
    // In rows, with a gap around each.
    static Picture SideBySide(const std::vector<Picture>& pictures);
    void SavePng(const std::string& path) const;
    void Keep(const std::string& name) const;  // as a file where VELLICOR_PICTURES names a folder, else nowhere
    static bool KeepsAny();
};

}  // namespace vellicor::tests
