/*
 * Reduces a drawing and its contour to two small grids of bits, which can be compared whatever the
 * drawing's size. The visible part is centred and scaled by its longer side, so its proportions
 * stay.
 */
#include "Look.h"

#include <algorithm>
#include <cmath>

namespace vellicor::tools {

namespace {

constexpr int Side = game::PieceLook::Side, Margin = 2;  // fields
constexpr int HalfOpaque = 128;

struct Pixels {
    int From, To;
};

// The pixels of one field, in one direction. The drawing lies in the middle of the grid.
Pixels PixelsOf(int field, double perField, int length) {
    const double first = (field - Side / 2) * perField + length / 2.0;
    const int from = static_cast<int>(std::floor(first));
    // At least one pixel, even where fields are finer than pixels: from 50 with 0.4 per field
    // gives 50 to 51. Clamping then leaves fields beyond the drawing empty.
    const int to = std::max(from + 1, static_cast<int>(std::floor(first + perField)));
    return {std::clamp(from, 0, length), std::clamp(to, 0, length)};
}

}  // namespace

game::PieceLook DescribeLook(const Picture& drawing, const Picture& lines) {
    const Box shown = drawing.Visible();
    const double perField = std::max(shown.Width, shown.Height) / double{Side - 2 * Margin};
    game::PieceLook look;
    for (int row = 0; row < Side; ++row) {
        const Pixels down = PixelsOf(row, perField, shown.Height);
        for (int column = 0; column < Side; ++column) {
            const Pixels across = PixelsOf(column, perField, shown.Width);
            int filled = 0, inked = 0;
            for (int y = shown.Y + down.From; y < shown.Y + down.To; ++y) {
                for (int x = shown.X + across.From; x < shown.X + across.To; ++x) {
                    filled += drawing.At(x, y)[3] >= HalfOpaque;
                    inked += lines.At(x, y)[3] >= HalfOpaque;
                }
            }
            const uint64_t field = uint64_t{1} << column;
            // A field is filled when more than half of its pixels are; an empty one never is. For
            // the thin lines a single pixel is enough.
            if (2 * filled > (down.To - down.From) * (across.To - across.From))
                look.Shape[static_cast<size_t>(row)] |= field;
            if (inked > 0) look.Lines[static_cast<size_t>(row)] |= field;
        }
    }
    return look;
}

}  // namespace vellicor::tools
