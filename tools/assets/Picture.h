#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace vellicor::tools {

struct Box {
    int X = 0, Y = 0, Width = 0, Height = 0;
    bool IsEmpty() const { return Width <= 0 || Height <= 0; }
    Box Grown(int by) const { return {X - by, Y - by, Width + 2 * by, Height + 2 * by}; }
    Box Within(const Box& other) const;
};

// A picture in memory: red, green, blue and opacity, premultiplied, the top row first.
struct Picture {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Pixels;

    Picture() = default;
    Picture(int width, int height)
        : Width(width), Height(height), Pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {}

    uint8_t* At(int x, int y) {
        return &Pixels[(static_cast<size_t>(y) * static_cast<size_t>(Width) + static_cast<size_t>(x)) * 4];
    }
    const uint8_t* At(int x, int y) const { return const_cast<Picture*>(this)->At(x, y); }

    Box Visible() const;                // holds all that isn't clear, and is empty if nothing is left
    Picture Cut(const Box& box) const;  // the result is clear where the box lies beyond the picture
    void Draw(const Picture& over, int left, int top);
    void Erase(const Picture& shape, int left, int top);  // what would be hidden behind the shape
    void Fade(float opacity);
    void Tint(std::array<uint8_t, 3> color);  // replaces the colour and keeps the opacity
    Picture Halved() const;                   // four pixels become one
};

}  // namespace vellicor::tools
