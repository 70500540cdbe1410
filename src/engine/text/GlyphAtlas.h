#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Texture;

// Where all letters of all fonts are kept, so that all texts are drawn together. A full page is followed by another.
class GlyphAtlas {
public:
    static constexpr int PageSize = 2048;

    struct Place {
        int Page = -1;
        Area uv;
    };

    // Copies a picture of one byte a pixel, the highest row first, as font files are drawn.
    Place Add(int width, int height, std::span<const uint8_t> pixels);
    const std::shared_ptr<Texture>& Page(int page);
    Place Solid();  // a spot that lies inside a letter everywhere, for lines under and through texts

private:
    void AddPage();

    std::vector<std::shared_ptr<Texture>> _pages;
    std::vector<uint8_t> _flipped;
    int _x = 0, _y = 0, _rowHeight = 0;
    Place _solid;
};

}  // namespace vellicor::engine
