/*
 * Builds the mesh of a sprite in its rectangle and answers layout and touch questions about it.
 * BuildGeometry takes the area from DrawnArea and hands it to a SpriteMesh in the way the image
 * type asks for; partial fills go through AddFilled. The hit test uses the same DrawnArea, so
 * touches follow a picture that keeps its aspect.
 */
#include "engine/drawing/Image.h"

#include "engine/drawing/SpriteMesh.h"

namespace vellicor::engine {

void Image::SetSprite(std::shared_ptr<Sprite> sprite) {
    if (sprite == _sprite) return;
    bool sameSize = sprite && _sprite && sprite->PixelSize() == _sprite->PixelSize() &&
                    sprite->PixelsPerUnit() == _sprite->PixelsPerUnit();
    _sprite = std::move(sprite);
    MarkGeometryDirty();
    if (!sameSize) MarkLayoutDirty();
}

void Image::SetType(ImageType type) {
    _type = type;
    MarkGeometryDirty();
}

void Image::SetPreserveAspect(bool preserve) {
    _preserveAspect = preserve;
    MarkGeometryDirty();
}

void Image::SetFillCenter(bool fill) {
    _fillCenter = fill;
    MarkGeometryDirty();
}

void Image::SetPixelsPerUnitMultiplier(float multiplier) {
    // The preferred sizes divide by this, so it must stay above zero.
    _pixelsPerUnitMultiplier = std::max(0.01f, multiplier);
    MarkGeometryDirty();
}

void Image::SetFillAmount(float amount) {
    // Clamping comes before the comparison, so 1.5 on a full image changes nothing and rebuilds
    // nothing.
    amount = Clamp01(amount);
    if (amount == _fillAmount) return;
    _fillAmount = amount;
    MarkGeometryDirty();
}

void Image::SetFillMethod(FillMethod method) {
    _fillMethod = method;
    MarkGeometryDirty();
}

void Image::SetFillOrigin(int origin) {
    _fillOrigin = origin;
    MarkGeometryDirty();
}

void Image::SetFillClockwise(bool clockwise) {
    _fillClockwise = clockwise;
    MarkGeometryDirty();
}

void Image::SetNativeSize() {
    if (_sprite && GetRectangle()) GetRectangle()->SetSize(_sprite->Bounds().Size());
}

float Image::PreferredWidth() const {
    if (!_sprite) return 0;
    if (_type != ImageType::Sliced && _type != ImageType::Tiled) return _sprite->Bounds().width;
    // A sliced or tiled image asks only for room for its two borders: 10 pixels each, at 100
    // pixels per unit and a multiplier of 2, make 0.1.
    return (_sprite->Border().x + _sprite->Border().z) / _sprite->PixelsPerUnit() / _pixelsPerUnitMultiplier;
}

float Image::PreferredHeight() const {
    if (!_sprite) return 0;
    if (_type != ImageType::Sliced && _type != ImageType::Tiled) return _sprite->Bounds().height;
    return (_sprite->Border().y + _sprite->Border().w) / _sprite->PixelsPerUnit() / _pixelsPerUnitMultiplier;
}

LayoutSize Image::GetLayoutSize(Axis axis) const {
    return {0, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight(), -1};
}

Area Image::DrawnArea() const {
    Area area = LocalArea();
    if (!_preserveAspect || !_sprite || _type == ImageType::Sliced || _type == ImageType::Tiled) return area;
    Vec2 size = _sprite->PixelSize();
    if (size.x <= 0 || size.y <= 0 || area.width <= 0 || area.height <= 0) return area;
    // The smaller scale fits both sides: a 50 x 50 sprite in 200 x 100 gets min(4, 2) = 2 and is
    // drawn 100 x 100. The pivot shares out the 100 left over in width: 0.5 centres the picture, 0
    // puts it at the left.
    float scale = std::min(area.width / size.x, area.height / size.y);
    Vec2 pivot = GetRectangle()->Pivot(), drawn = size * scale;
    Vec2 corner = area.Min() + (area.Size() - drawn) * pivot;
    return {corner.x, corner.y, drawn.x, drawn.y};
}

bool Image::IsHitAt(Vec2 localPoint) const {
    if (_hitAlpha <= 0 || !_sprite) return true;
    Area drawn = DrawnArea();
    // The mapping below divides by this size.
    if (drawn.width == 0 || drawn.height == 0) return false;
    Area bounds = _sprite->Bounds();
    // Carries the point over by its share of the drawn area: 25 from the left of 100 lands a
    // quarter of the way into the sprite's bounds.
    return _sprite->AlphaAt(bounds.Min() + (localPoint - drawn.Min()) / drawn.Size() * bounds.Size()) >= _hitAlpha;
}

Texture* Image::MainTexture() const {
    return _sprite ? _sprite->GetTexture().get() : nullptr;
}

void Image::BuildGeometry(Mesh& mesh) {
    if (!_sprite) {
        // A plain rectangle is enough without a sprite, except for a fill, which goes on with a
        // white sprite so that it can be cut.
        if (_type != ImageType::Filled) return Graphic::BuildGeometry(mesh);
    } else if (_sprite->IsDestroyed() || _sprite->GetTexture()->IsDestroyed()) {
        return;
    }
    Area area = DrawnArea();
    if (area.width == 0 || area.height == 0) return;
    std::shared_ptr<Sprite> sprite = _sprite ? _sprite : Sprite::Make(Texture::White());
    SpriteMesh pieces(mesh, *sprite, GetColor());
    float pixelsPerUnit = sprite->PixelsPerUnit() * _pixelsPerUnitMultiplier;
    switch (_type) {
        case ImageType::Simple:
            pieces.AddSimple(area);
            break;
        case ImageType::Sliced:
            pieces.AddSliced(area, pixelsPerUnit, _fillCenter);
            break;
        case ImageType::Tiled:
            pieces.AddTiled(area, pixelsPerUnit, _fillCenter);
            break;
        case ImageType::Filled:
            AddFilled(pieces, area, sprite->PixelSize());
            break;
    }
}

void Image::AddFilled(SpriteMesh& pieces, Area area, Vec2 size) const {
    if (_fillAmount <= 0) return;
    // The full picture needs no cutting, so the cases below only see amounts between 0 and 1.
    if (_fillAmount >= 1) return pieces.AddSimple(area);
    // Shares of the width and height: how much is shown, and where that begins.
    Vec2 part{1, 1}, from;
    float turn = _fillClockwise ? -1.0f : 1.0f;
    switch (_fillMethod) {
        case FillMethod::Horizontal:
            part.x = _fillAmount;
            if (_fillOrigin == static_cast<int>(LineOrigin::Right)) from.x = 1 - _fillAmount;
            break;
        case FillMethod::Vertical:
            part.y = _fillAmount;
            if (_fillOrigin == static_cast<int>(LineOrigin::Top)) from.y = 1 - _fillAmount;
            break;
        case FillMethod::Radial90: {
            // From one side of the corner to the other.
            constexpr Vec2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
            constexpr float firstSides[] = {0, 270, 180, 90};  // counter-clockwise
            // Keeps the index within the four entries whatever the origin is; 5 becomes 1.
            int corner = _fillOrigin & 3;
            // Angles are in degrees, counter-clockwise from the right. Clockwise starts at the
            // corner's other side and turns back: from the top left, half filled, it goes from 270
            // + 90 = 360 by -45 to 315.
            return pieces.AddFan(area, corners[corner], firstSides[corner] + (_fillClockwise ? 90.0f : 0.0f),
                                 turn * 90 * _fillAmount);
        }
        case FillMethod::Radial180: {
            constexpr Vec2 middles[] = {{0.5f, 0}, {1, 0.5f}, {0.5f, 1}, {0, 0.5f}};
            constexpr float firstSides[] = {0, 90, 180, 270};
            int side = _fillOrigin & 3;
            // The same with a half turn: from the bottom, clockwise begins at 180, on the left,
            // and turns back towards 0.
            return pieces.AddFan(area, middles[side], firstSides[side] + (_fillClockwise ? 180.0f : 0.0f),
                                 turn * 180 * _fillAmount);
        }
        case FillMethod::Radial360: {
            constexpr float starts[] = {270, 0, 90, 180};
            // A full circle ends where it starts, so the start is the same for both directions.
            // From the bottom, a clockwise quarter goes from 270 to 180.
            return pieces.AddFan(area, {0.5f, 0.5f}, starts[_fillOrigin & 3], turn * 360 * _fillAmount);
        }
    }
    // Place and picture are cut by the same shares, so nothing is squeezed. A quarter from the
    // right of an area 200 wide covers 150 to 200, and of an 80 pixel sprite 60 to 80.
    pieces.AddPiece(
        {area.x + from.x * area.width, area.y + from.y * area.height, part.x * area.width, part.y * area.height},
        {from.x * size.x, from.y * size.y, part.x * size.x, part.y * size.y});
}

}  // namespace vellicor::engine
