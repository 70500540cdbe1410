/*
 * Turns sprites into geometry for two drawables, the renderer and the mask. Setters store a value
 * and mark the geometry or the order as changed; BuildGeometry later has SpriteMesh lay out the
 * sprite around its pivot. The renderer's Size feeds both its geometry and LocalBounds, from which
 * FitRectangle and WorldBounds are derived, so these have to agree on size, pivot and flipping.
 */
#include "engine/drawing/SpriteRenderer.h"

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteMesh.h"

namespace vellicor::engine {

namespace {
bool CanBeDrawn(const std::shared_ptr<Sprite>& sprite) {
    // A shared pointer can still hold a sprite or texture after its Destroy, so being set is not
    // enough.
    return sprite && !sprite->IsDestroyed() && sprite->GetTexture() && !sprite->GetTexture()->IsDestroyed();
}
}  // namespace

void SpriteRenderer::SetSprite(std::shared_ptr<Sprite> sprite) {
    // Compares pointers, so changes inside the same sprite don't cause a rebuild here.
    if (sprite == _sprite) return;
    _sprite = std::move(sprite);
    MarkGeometryDirty();
}

void SpriteRenderer::SetColor(const Color& color) {
    if (color == _color) return;
    _color = color;
    MarkGeometryDirty();
}

void SpriteRenderer::SetFlipX(bool flip) {
    _flipX = flip;
    MarkGeometryDirty();
}

void SpriteRenderer::SetFlipY(bool flip) {
    _flipY = flip;
    MarkGeometryDirty();
}

void SpriteRenderer::SetDrawMode(SpriteDrawMode mode) {
    // Leaving Simple fixes the sprite's own size as the starting size, so a later sprite is
    // stretched or tiled into it. Needs the old mode, so it comes before the assignment.
    if (mode != SpriteDrawMode::Simple && _drawMode == SpriteDrawMode::Simple && _size == Vec2{}) _size = Size();
    _drawMode = mode;
    MarkGeometryDirty();
}

void SpriteRenderer::SetSize(Vec2 size) {
    _size = size;
    MarkGeometryDirty();
}

Vec2 SpriteRenderer::Size() const {
    // A size of zero stands for "not set" and follows the sprite.
    if (_drawMode == SpriteDrawMode::Simple || _size == Vec2{}) return _sprite ? _sprite->Bounds().Size() : Vec2{};
    return _size;
}

Area SpriteRenderer::LocalBounds() const {
    if (!_sprite) return {};
    Vec2 size = Size(), pivot = _sprite->Pivot();
    // Mirrors around the pivot: a width of 100 with pivot 0.25 spans -25 to 75, and flipped, with
    // 0.75, spans -75 to 25.
    if (_flipX) pivot.x = 1 - pivot.x;
    if (_flipY) pivot.y = 1 - pivot.y;
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::FitRectangle() {
    Area bounds = LocalBounds();
    // Returns before a rectangle is added, and keeps the divisions below from dividing by 0.
    if (bounds.width <= 0 || bounds.height <= 0) return;
    auto* rectangle = GetNode()->GetOrAdd<Rectangle>();
    Vec3 position = GetNode()->Position();
    rectangle->SetPivot({-bounds.x / bounds.width, -bounds.y / bounds.height});
    rectangle->SetSize(bounds.Size());
    // Puts the node back, whatever the new pivot and size did to its position.
    GetNode()->SetPosition(position);
}

Area SpriteRenderer::WorldBounds() const {
    Area local = LocalBounds();
    const Transform3& world = GetNode()->World();
    Vec2 center = world.Point(local.Center()).XY();
    Vec3 right = world.right * (local.width / 2), up = world.up * (local.height / 2);
    // Half the upright box around the turned rectangle. A square of 2 by 2 turned by 45 degrees
    // gives 0.71 + 0.71 = 1.41 each way.
    Vec2 half{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
    return Area::Of(center - half, center + half);
}

void SpriteRenderer::BuildGeometry(Mesh& mesh) {
    if (!CanBeDrawn(_sprite)) return;
    SpriteMesh pieces(mesh, *_sprite, _color);
    Vec2 size = Size(), pivot = _sprite->Pivot();
    Area place{-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
    switch (_drawMode) {
        case SpriteDrawMode::Simple:
            pieces.AddSimple(place);
            break;
        case SpriteDrawMode::Sliced:
            pieces.AddSliced(place, _sprite->PixelsPerUnit());
            break;
        case SpriteDrawMode::Tiled:
            pieces.AddTiled(place, _sprite->PixelsPerUnit());
            break;
    }
    // The pieces are laid out unflipped, and negating them around the pivot at 0 matches the
    // bounds that LocalBounds gives. The pivot must not be mirrored above as well, or the flip
    // would shift the sprite.
    for (MeshVertex& vertex : mesh.Vertices) {
        if (_flipX) vertex.Position.x = -vertex.Position.x;
        if (_flipY) vertex.Position.y = -vertex.Position.y;
    }
}

Texture* SpriteRenderer::MainTexture() const {
    return _sprite ? _sprite->GetTexture().get() : nullptr;
}

// ---- Sprite masks ----

void SpriteMask::SetSprite(std::shared_ptr<Sprite> sprite) {
    if (sprite == _sprite) return;
    _sprite = std::move(sprite);
    MarkGeometryDirty();
}

void SpriteMask::SetRange(int backOrder, int frontOrder) {
    // Once set, the range stays on. It leaves out the back order and includes the front one: 2 and
    // 5 rule 3, 4 and 5.
    _hasRange = true;
    _backOrder = backOrder;
    _frontOrder = frontOrder;
    MarkOrderChanged();
}

void SpriteMask::Join(const DrawingBranch& branch, DrawingList& list) {
    list.AddSpriteMask(this);
}

void SpriteMask::BuildGeometry(Mesh& mesh) {
    // Uses the sprite's own bounds, so a mask has no size, flip or draw mode of its own.
    if (CanBeDrawn(_sprite)) SpriteMesh(mesh, *_sprite, White).AddSimple(_sprite->Bounds());
}

Texture* SpriteMask::MainTexture() const {
    return _sprite ? _sprite->GetTexture().get() : nullptr;
}

}  // namespace vellicor::engine
