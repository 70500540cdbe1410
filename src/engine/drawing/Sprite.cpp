/*
 * Makes sprites and converts between their three measures: pixels of the texture, pixels of the
 * whole picture and units around the pivot. Both Make methods end in MakeTrimmed, which checks the
 * input and fills the fields. FrameBounds builds on Bounds, and AlphaAt goes the opposite way,
 * from units back to a texture pixel.
 */
#include "engine/drawing/Sprite.h"

#include <stdexcept>

namespace vellicor::engine {

std::shared_ptr<Sprite> Sprite::Make(std::shared_ptr<Texture> texture, Area frame, Vec2 pivot, float pixelsPerUnit,
                                     Vec4 border) {
    return MakeTrimmed(std::move(texture), frame, {}, frame.Size(), pivot, pixelsPerUnit, border);
}

std::shared_ptr<Sprite> Sprite::Make(std::shared_ptr<Texture> texture) {
    // Read before the texture is moved away.
    Vec2 size = texture->Size();
    return Make(std::move(texture), {0, 0, size.x, size.y});
}

std::shared_ptr<Sprite> Sprite::MakeTrimmed(std::shared_ptr<Texture> texture, Area frame, Vec2 offset, Vec2 size,
                                            Vec2 pivot, float pixelsPerUnit, Vec4 border) {
    if (!texture) throw std::invalid_argument("a sprite needs a texture");
    // Written this way round so that NaN is refused too.
    if (!(pixelsPerUnit > 0)) throw std::invalid_argument("a sprite needs more than 0 pixels per unit");
    auto sprite = std::make_shared<Sprite>();
    sprite->_texture = std::move(texture);
    sprite->_frame = frame;
    sprite->_offset = offset;
    sprite->_size = size;
    sprite->_pivot = pivot;
    sprite->_pixelsPerUnit = pixelsPerUnit;
    sprite->_border = border;
    return sprite;
}

Area Sprite::FrameInTexture() const {
    Vec2 size = _texture->Size();
    return {_frame.x / size.x, _frame.y / size.y, _frame.width / size.x, _frame.height / size.y};
}

Area Sprite::Bounds() const {
    Vec2 size = _size / _pixelsPerUnit;
    return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
}

Area Sprite::FrameBounds() const {
    Vec2 corner = Bounds().Min() + _offset / _pixelsPerUnit;
    return Area::Of(corner, corner + _frame.Size() / _pixelsPerUnit);
}

float Sprite::AlphaAt(Vec2 point) const {
    // Margins that were cut off count as clear.
    if (!FrameBounds().Contains(point)) return 0;
    if (!_texture || !_texture->IsReadable()) return 1;
    // With 2 pixels per unit and a frame starting at x = 100, a point 3 units from the frame's
    // left edge reads pixel 106.
    Vec2 pixel = (point - FrameBounds().Min()) * _pixelsPerUnit + _frame.Min();
    return _texture->PixelAt(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).a;
}

void Sprite::DestroyWithTexture() {
    // Other sprites that share the texture lose it as well.
    if (_texture) _texture->Destroy();
    Destroy();
}

}  // namespace vellicor::engine
