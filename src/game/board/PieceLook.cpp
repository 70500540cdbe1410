/*
 * Compares pieces as grids of 64 × 64 bits, one integer to a row, so that whole rows are combined
 * at once. Both comparisons count the fields in which two grids differ by more than one field of
 * shift, then set that count against the edges or the area of the shapes. Shapes also convert to
 * and from hexadecimal text, and a look can be mirrored to compare it the other way round.
 */
#include "game/board/PieceLook.h"

#include <bit>
#include <charconv>

namespace vellicor::game {

namespace {

using LookGrid = PieceLook::Grid;

constexpr size_t RowLength = 16;    // of a row in hexadecimal digits
constexpr int Rim = 6;              // fields from the edge on in which lines may differ: hair, a leaf's stem
constexpr int MostOtherShape = 5;   // percent of the shape
constexpr int MostOtherLines = 2;   // fields
constexpr int MostBesideEdge = 40;  // percent of the edge's length: a cat with its tail elsewhere still passes

template <class Operation>
LookGrid Combine(const LookGrid& one, const LookGrid& other, Operation operation) {
    LookGrid result;
    for (size_t row = 0; row < result.size(); ++row) result[row] = operation(one[row], other[row]);
    return result;
}

LookGrid Either(const LookGrid& one, const LookGrid& other) {
    return Combine(one, other, [](uint64_t a, uint64_t b) { return a | b; });
}

LookGrid Without(const LookGrid& one, const LookGrid& other) {
    return Combine(one, other, [](uint64_t a, uint64_t b) { return a & ~b; });
}

int CountFields(const LookGrid& grid) {
    int count = 0;
    for (const uint64_t row : grid) count += std::popcount(row);
    return count;
}

// Adds the fields around those that are set.
LookGrid Grown(LookGrid grid, int times = 1) {
    for (; times > 0; --times) {
        // Sideways first, then up and down from a copy of the widened rows; without the copy, a
        // set field would spread down the whole grid in one pass. One field becomes 3 × 3, and
        // after six passes 13 × 13. Bits pushed over the border are lost.
        for (uint64_t& row : grid) row |= row << 1 | row >> 1;
        const LookGrid wide = grid;
        for (size_t row = 1; row < grid.size(); ++row) {
            grid[row] |= wide[row - 1];
            grid[row - 1] |= wide[row];
        }
    }
    return grid;
}

// What one of them has and the other one lacks, there and next to it.
LookGrid Difference(const LookGrid& one, const LookGrid& other) {
    // Each grid is held against the other one grown by a field, so outlines that are merely
    // shifted by one field don't count as different.
    return Either(Without(one, Grown(other)), Without(other, Grown(one)));
}

int EdgeLength(const LookGrid& shape) {
    // The edge is made of the shape's own fields that touch an empty one, also diagonally: a
    // square of 10 × 10 has 100 - 64 = 36. What lies beyond the grid isn't empty, so a shape has
    // no edge along the border.
    const LookGrid outside = Combine(shape, shape, [](uint64_t row, uint64_t) { return ~row; });
    return CountFields(Combine(shape, Grown(outside), [](uint64_t a, uint64_t b) { return a & b; }));
}

uint64_t Mirrored(uint64_t row) {
    uint64_t mirrored = 0;
    for (size_t column = 0; column < PieceLook::Side; ++column, row >>= 1) mirrored = mirrored << 1 | (row & 1);
    return mirrored;
}

}  // namespace

PieceLook PieceLook::ReadShape(std::string_view text) {
    PieceLook look;
    if (text.size() != Side * RowLength) return {};
    for (uint64_t& row : look.Shape) {
        const char* end = text.data() + RowLength;
        // Parsing stops at the first character that isn't a hexadecimal digit. Rows read before it
        // are dropped too, so the result is either complete or empty.
        if (std::from_chars(text.data(), end, row, 16).ptr != end) return {};
        text.remove_prefix(RowLength);
    }
    return look;
}

std::string PieceLook::ShapeText() const {
    std::string text;
    for (const uint64_t row : Shape) {
        // Highest digit first and with leading zeros, because ReadShape relies on 16 digits for
        // each row.
        for (int shift = 60; shift >= 0; shift -= 4) text += "0123456789abcdef"[row >> shift & 15];
    }
    return text;
}

PieceLook PieceLook::Flipped() const {
    PieceLook flipped = *this;
    for (LookGrid* grid : {&flipped.Shape, &flipped.Lines}) {
        for (uint64_t& row : *grid) row = Mirrored(row);
    }
    return flipped;
}

bool PieceLook::Resembles(const PieceLook& other) const {
    const int length = EdgeLength(Shape) + EdgeLength(other.Shape);
    // With edges of 200 fields each, 40 × 400 = 16000, so 159 differing fields pass and 160 don't.
    // An edge never has more fields than its shape, so an empty look fails against any shape, and
    // two empty ones fail at 0 < 0.
    return 100 * CountFields(Difference(Shape, other.Shape)) < MostBesideEdge * length;
}

bool PieceLook::IsLike(const PieceLook& other) const {
    const int size = CountFields(Either(Shape, other.Shape));
    // For a joint area of 2000 fields, 99 differing ones pass and 100 don't. Two empty shapes end
    // here as unlike, since 0 >= 0.
    if (100 * CountFields(Difference(Shape, other.Shape)) >= MostOtherShape * size) return false;
    // Only lines deeper than the rim inside the area that both shapes share are compared;
    // differences nearer to its edge are ignored.
    const LookGrid outside = Combine(Shape, other.Shape, [](uint64_t a, uint64_t b) { return ~(a & b); });
    return CountFields(Without(Difference(Lines, other.Lines), Grown(outside, Rim))) <= MostOtherLines;
}

}  // namespace vellicor::game
