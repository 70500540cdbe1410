/*
 * Stretches a rectangle over its parent and rounds its size, and on the chosen axes its position,
 * up to device pixels of the root canvas. Enabling and resizing fit at once through SetDirty; if
 * the root canvas is missing or disabled at that moment, OnUpdate tries again later.
 */
#include "screens/common/PixelPerfectParentFitter.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "engine/ui/Layout.h"

namespace vellicor::screens {

void PixelPerfectParentFitter::SetDirty() {
    // Fit changes the rectangle's size, which can bring OnResized back here; the flag stops that
    // from recursing.
    if (!IsActive() || _isFitting) return;
    if (Canvas* canvas = _rootCanvas ? nullptr : GetInParents<Canvas>()) _rootCanvas = canvas->RootCanvas();
    _waitsForCanvas = !_rootCanvas || !_rootCanvas->Enabled();
    if (!_rootCanvas || _rootCanvas->PixelSize().y <= 0) return;
    _isFitting = true;
    Fit();
    _isFitting = false;
}

void PixelPerfectParentFitter::OnUpdate() {
    if (_waitsForCanvas && (!_rootCanvas || _rootCanvas->Enabled())) SetDirty();
}

void PixelPerfectParentFitter::OnDisabled() {
    App().GetLayout().Mark(GetNode());
}

void PixelPerfectParentFitter::Fit() {
    Node& node = *GetNode();
    Rectangle& rectangle = *GetRectangle();
    const Rectangle* parent = node.Parent() ? node.Parent()->GetRectangle() : nullptr;
    const Vec2 size = parent ? parent->Size() : Vec2();
    rectangle.SetAnchors({0, 0}, {1, 1});
    rectangle.SetAnchoredPosition({});
    rectangle.SetSize({RoundUp(size.x, _roundToPixels), RoundUp(size.y, _roundToPixels)});

    const Node& root = *_rootCanvas->GetNode();
    // The position is rounded in the root canvas's space, because RoundUp counts a pixel in that
    // canvas's units.
    Vec3 place = root.ToLocal(node.WorldPosition());
    if (_fitPixelPosHorizontal) place.x = RoundUp(place.x, 1);
    if (_fitPixelPosVertical) place.y = RoundUp(place.y, 1);
    node.SetWorldPosition(root.ToWorld(place));
}

float PixelPerfectParentFitter::RoundUp(float value, int pixels) const {
    constexpr float Noise = 1e-3f;  // a value that is whole but for its rounding error stays
    const float pixel = _rootCanvas->GetRectangle()->Size().y / _rootCanvas->PixelSize().y;
    const float unit = pixel * static_cast<float>(std::max(pixels, 1));
    // A canvas 1080 units high on 2160 pixels has pixels of 0.5 units; with a step of 2 pixels the
    // unit is 1, so 100.3 becomes 101, while 100.0005 stays at 100.
    return unit * std::ceil(value / unit - Noise);
}

}  // namespace vellicor::screens
