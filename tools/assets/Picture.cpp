/*
 * Works on pictures of four bytes a pixel, with opacity last and the colours already multiplied by
 * it. That is why drawing, fading and halving can treat all four channels alike. Methods that take
 * a place cut it with Box::Within first, so it may reach past the edges.
 */
#include "Picture.h"

#include <algorithm>
#include <cmath>

namespace vellicor::tools {

// Boxes that lie apart give a negative size: 0 to 10 within 20 to 30 has width -10. Loops over
// such a box don't run.
Box Box::Within(const Box& other) const {
    int left = std::max(X, other.X), top = std::max(Y, other.Y);
    return {left, top, std::min(X + Width, other.X + other.Width) - left,
            std::min(Y + Height, other.Y + other.Height) - top};
}

Box Picture::Visible() const {
    int left = Width, top = Height, right = -1, bottom = -1;
    for (int y = 0; y < Height; ++y) {
        for (int x = 0; x < Width; ++x) {
            // Opacity 1 of 255 counts as nothing, so the faintest traces don't widen the box.
            if (At(x, y)[3] < 2) continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
        }
    }
    return right < 0 ? Box{} : Box{left, top, right - left + 1, bottom - top + 1};
}

Picture Picture::Cut(const Box& box) const {
    Picture cut(box.Width, box.Height);
    Box inside = box.Within({0, 0, Width, Height});
    if (inside.IsEmpty()) return cut;
    for (int y = inside.Y; y < inside.Y + inside.Height; ++y) {
        std::copy_n(At(inside.X, y), inside.Width * 4, cut.At(inside.X - box.X, y - box.Y));
    }
    return cut;
}

void Picture::Draw(const Picture& over, int left, int top) {
    Box inside = Box{left, top, over.Width, over.Height}.Within({0, 0, Width, Height});
    for (int y = inside.Y; y < inside.Y + inside.Height; ++y) {
        for (int x = inside.X; x < inside.X + inside.Width; ++x) {
            const uint8_t* from = over.At(x - left, y - top);
            uint8_t* to = At(x, y);
            // Adding 127 rounds the division: 128 at opacity 128 over 255 gives 128 + 127 = 255.
            for (int c = 0; c < 4; ++c) to[c] = static_cast<uint8_t>(from[c] + (to[c] * (255 - from[3]) + 127) / 255);
        }
    }
}

void Picture::Erase(const Picture& shape, int left, int top) {
    Box inside = Box{left, top, shape.Width, shape.Height}.Within({0, 0, Width, Height});
    for (int y = inside.Y; y < inside.Y + inside.Height; ++y) {
        for (int x = inside.X; x < inside.X + inside.Width; ++x) {
            int hidden = shape.At(x - left, y - top)[3];
            uint8_t* pixel = At(x, y);
            for (int c = 0; c < 4; ++c) pixel[c] = static_cast<uint8_t>(pixel[c] * (255 - hidden) / 255);
        }
    }
}

void Picture::Fade(float opacity) {
    // Expects an opacity from 0 to 1; a larger one could exceed a byte.
    for (uint8_t& value : Pixels) value = static_cast<uint8_t>(static_cast<float>(value) * opacity + 0.5f);
}

void Picture::Tint(std::array<uint8_t, 3> color) {
    for (size_t i = 0; i < Pixels.size(); i += 4) {
        // Keeps the opacity and replaces the colour: 122 at opacity 128 is stored as 61.
        for (size_t c = 0; c < 3; ++c) Pixels[i + c] = static_cast<uint8_t>((color[c] * Pixels[i + 3] + 127) / 255);
    }
}

Picture Picture::Halved() const {
    // An odd last row or column is dropped: 5 pixels become 2.
    Picture half(Width / 2, Height / 2);
    for (int y = 0; y < half.Height; ++y) {
        for (int x = 0; x < half.Width; ++x) {
            for (int c = 0; c < 4; ++c) {
                int sum = At(2 * x, 2 * y)[c] + At(2 * x + 1, 2 * y)[c] + At(2 * x, 2 * y + 1)[c] +
                          At(2 * x + 1, 2 * y + 1)[c];
                half.At(x, y)[c] = static_cast<uint8_t>((sum + 2) / 4);
            }
        }
    }
    return half;
}

}  // namespace vellicor::tools
