/*
 * Stretches a one-pixel sprite around the picture and gives its material the line width, corner
 * radius and size, all in the same scaled units. UpdateSize works these out afresh from the
 * camera, the window root and the parent's scale. Initialize stores these sources and sizes the
 * frame once; auto resize then repeats UpdateSize until it is turned off.
 */
#include "variants/deck/LevelBorderRounded.h"

#include <cmath>

#include "engine/tween/Tween.h"

namespace vellicor::variants {

void LevelBorderRounded::Initialize(Camera* camera, Rectangle* windowRoot, std::function<Vec2()> getReferenceResolution,
                                    Vec3 initialLevelSize, Node* parent) {
    _camera = camera;
    _windowRoot = windowRoot;
    _getReferenceResolution = std::move(getReferenceResolution);
    _initialLevelSize = initialLevelSize;
    _parent = parent;
    UpdateSize();
}

// The canvas keeps one of its sides at the reference's length, and only that side tells the scale.
float LevelBorderRounded::PixelSize() const {
    const Vec2 reference = _getReferenceResolution(), root = _windowRoot->Size();
    const Vec2 view = (_camera->ViewportToWorld({1, 1}) - _camera->ViewportToWorld({0, 0})).XY();
    // The side whose ratio is nearer to 1 is the kept one. With a reference of 1080 x 1920 and a
    // root of 1080 x 2400, width is off by 0 and height by 0.25, so the view's width is divided by
    // 1080.
    const bool keepsWidth = std::abs(1 - root.x / reference.x) < std::abs(1 - root.y / reference.y);
    return keepsWidth ? view.x / reference.x : view.y / reference.y;
}

void LevelBorderRounded::UpdateSize() {
    if (!_camera || !_windowRoot || !_parent) return;
    const float parentScale = _parent->Scale().x;
    if (parentScale == 0) return;  // nothing of it is seen

    const float perUnit = _spriteRenderer->GetSprite()->PixelsPerUnit(), pixel = PixelSize() * perUnit;
    // The frame reaches 5 - 1 = 4 units past each edge, 8 in all. Dividing by the parent's scale
    // cancels what the parent will multiply in again.
    const float beyond = pixel * 2 * (BorderWidth - InnerBorderWidth) / parentScale;
    const Vec2 scale = _initialLevelSize.XY() * perUnit + Vec2{beyond, beyond};
    Node* node = _spriteRenderer->GetNode();
    node->SetParent(_parent.Get());
    node->SetPosition({});
    node->SetScale({scale, 1});

    static const PropertyName width("_BorderWidth"), radius("_RoundRadius"), size("_Size");
    Material& material = *_spriteRenderer->OwnMaterial();
    material.SetFloat(width, pixel * BorderWidth);
    material.SetFloat(radius, pixel * CornerRounding);
    material.SetVector(size, {scale.x * parentScale, scale.y * parentScale});
}

void LevelBorderRounded::EnableAutoResize() {
    DisableAutoResize();
    // The value itself is unused; the endless tween serves as a repeating call.
    _resizing = Tween::Value(0.0f, 1.0f, 1, [this](float) { UpdateSize(); })->SetLoops(-1)->SetLink(this);
}

void LevelBorderRounded::DisableAutoResize() {
    SafeKill(std::exchange(_resizing, nullptr));
    UpdateSize();  // the picture may have moved after the last step
}

void LevelBorderRounded::UnInitialize() {
    _camera = nullptr;
    _getReferenceResolution = nullptr;
    // Cleared before DisableAutoResize, whose closing UpdateSize then returns at once.
    _parent = nullptr;
    DisableAutoResize();
}

}  // namespace vellicor::variants
