#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace vellicor::game {

// What a piece looks like before it has its colours. This is the one place that knows which pieces look alike: those of
// one picture are compared by tools/preview/picture.mjs, a level's and the foreign ones in its deck by the game.
// DescribeLook (tools/assets/Look.h) makes it of a drawing.
struct PieceLook {
    static constexpr size_t Side = 64;        // of the grids
    using Grid = std::array<uint64_t, Side>;  // a bit for each field

    Grid Shape{}, Lines{};  // the drawing fills the grid, whatever its size, up to a margin

    // A level carries the shapes of its pieces, which are all that the game compares. Nothing resembles the result of a
    // text that isn't from ShapeText().
    static PieceLook ReadShape(std::string_view text);
    std::string ShapeText() const;
    PieceLook Flipped() const;

    // Whether the shapes are much the same, whatever the lines. Wherever that is so, a player tries a foreign piece.
    bool Resembles(const PieceLook& other) const;
    // Whether the shapes are the same and no lines well inside tell them apart, as the numbers of two medals do.
    bool IsLike(const PieceLook& other) const;
};

}  // namespace vellicor::game
