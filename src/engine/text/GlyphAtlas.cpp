/*
 * Packs pictures in rows from left to right on the last page, and opens a new page when no row
 * fits any more. Earlier pages are not filled further, so places handed out stay valid.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/drawing/Texture.h"

namespace vellicor::engine {

void GlyphAtlas::AddPage() {
    std::vector<uint8_t> empty(static_cast<size_t>(PageSize) * PageSize);
    _pages.push_back(Texture::FromData(PageSize, PageSize, TextureFormat::Alpha8, empty));
    _x = _y = _rowHeight = 0;
}

// An empty picture, or one larger than a page, gets a place without a page. The gap keeps
// filtering from mixing neighbours.
GlyphAtlas::Place GlyphAtlas::Add(int width, int height, std::span<const uint8_t> pixels) {
    constexpr int gap = 1;
    if (width <= 0 || height <= 0 || width > PageSize || height > PageSize) return {};
    if (_pages.empty()) AddPage();
    // At x = 2020 a picture 44 wide would end at 2064, past 2048, so it starts a new row below the
    // highest picture of this one.
    if (_x + width > PageSize) {
        _x = 0;
        _y += _rowHeight + gap;
        _rowHeight = 0;
    }
    if (_y + height > PageSize) AddPage();
    _flipped.clear();
    for (int row = height - 1; row >= 0; --row) {
        auto line = pixels.subspan(static_cast<size_t>(row) * static_cast<size_t>(width), static_cast<size_t>(width));
        _flipped.insert(_flipped.end(), line.begin(), line.end());
    }
    _pages.back()->Update(_x, _y, width, height, _flipped);
    constexpr float size = PageSize;
    Place place{static_cast<int>(_pages.size()) - 1,
                {static_cast<float>(_x) / size, static_cast<float>(_y) / size, static_cast<float>(width) / size,
                 static_cast<float>(height) / size}};
    _x += width + gap;
    _rowHeight = std::max(_rowHeight, height);
    return place;
}

// Page 0 is made on demand; other unknown pages throw. The reference points into `_pages`, so
// adding a page can invalidate it.
const std::shared_ptr<Texture>& GlyphAtlas::Page(int page) {
    if (_pages.empty()) AddPage();
    return _pages.at(static_cast<size_t>(page));
}

GlyphAtlas::Place GlyphAtlas::Solid() {
    if (_solid.Page >= 0) return _solid;
    constexpr int size = 5;
    _solid = Add(size, size, std::vector<uint8_t>(size * size, 255));
    // The area shrinks to the middle point, two pixels from the border, so filtering reads nothing
    // but full bytes.
    Vec2 middle = _solid.uv.Center();
    _solid.uv = {middle.x, middle.y, 0, 0};
    return _solid;
}

}  // namespace vellicor::engine
