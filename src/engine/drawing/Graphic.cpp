/*
 * Puts interface graphics into the drawing list and builds their quads. Setters store a value and
 * mark what depends on it; BuildGeometry later reads the stored values. The tint of a fade is kept
 * apart from the colour in the vertices, so changing it reports a change without marking the
 * geometry dirty. Fades run as a routine that writes the tint once a frame.
 */
#include "engine/drawing/Graphic.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RawImage.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

void Graphic::SetColor(const Color& color) {
    if (color == _color) return;
    _color = color;
    MarkGeometryDirty();
}

void Graphic::SetMaskable(bool maskable) {
    _maskable = maskable;
    MarkOrderChanged();
}

Canvas* Graphic::GetCanvas() const {
    return GetInParents<Canvas>();
}

void Graphic::OnEnabled() {
    Drawable::OnEnabled();
    MarkLayoutDirty();
}

void Graphic::OnDisabled() {
    Drawable::OnDisabled();
    MarkLayoutDirty();
}

void Graphic::OnResized() {
    MarkGeometryDirty();
}

void Graphic::MarkLayoutDirty() {
    if (GetNode()) App().GetLayout().Mark(GetNode());
}

void Graphic::Join(const DrawingBranch& branch, DrawingList& list) {
    if (!branch.Root) return;  // interface outside a canvas isn't drawn
    // A graphic whose own node carries a mask is left out of the list when that mask doesn't show
    // it; -1 stands for no mask.
    if (branch.OwnMask >= 0 && !list.Masks[static_cast<size_t>(branch.OwnMask)].What->ShowsGraphic()) return;
    DrawingBranch own = branch;
    // Changes a copy, so that only this graphic leaves the masks and clips above it.
    if (!_maskable) own.Mask = own.Clip = -1;
    list.Add(this, own, branch.Layer, branch.Order, MaskInteraction::None);
}

Area Graphic::LocalArea() const {
    Rectangle* rectangle = GetRectangle();
    return rectangle ? rectangle->Local() : Area{};
}

namespace {
void AddWholePicture(Mesh& mesh, Area place, Area uv, const Color& color) {
    mesh.AddQuad(place, uv, color);
    constexpr Vec2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (size_t i = 0; i < 4; ++i) {
        // The second pair of coordinates runs from 0 to 1 over the quad, whatever part of the
        // texture it shows. This writes vertices 0 to 3, so the quad must be the mesh's first.
        mesh.Vertices[i].uv0.z = corners[i].x;
        mesh.Vertices[i].uv0.w = corners[i].y;
    }
}
}  // namespace

// It grows up and to the left, since what comes next in a list is drawn over its other sides.
Area Graphic::AtLeastAPixel(Area area) const {
    const Canvas* canvas = GetCanvas();
    if (!canvas || canvas->RootCanvas()->Mode() == CanvasMode::World) return area;
    // At a scale factor of 0.5 a pixel is 2 units: a width of 1 at x = 10 becomes 2 at x = 9, with
    // the right edge still at 11.
    const float pixel = 1 / canvas->ScaleFactor();
    if (area.height > 0) area.height = std::max(area.height, pixel);
    if (area.width > 0 && area.width < pixel) area = {area.MaxX() - pixel, area.y, pixel, area.height};
    return area;
}

void Graphic::BuildGeometry(Mesh& mesh) {
    Area area = LocalArea();
    if (area.width == 0 || area.height == 0) return;
    AddWholePicture(mesh, AtLeastAPixel(area), {0, 0, 1, 1}, _color);
}

// ---- Fades ----

void Graphic::SetFadedColor(const Color& color) {
    if (color == _fade) return;
    _fade = color;
    if (IsActive()) App().MarkChanged();
}

namespace {
// Holds its graphic by reference: the graphic may go while another runs the routine's step.
Routine Fade(Ref<Graphic> graphic, Color target, float seconds, bool unscaled, bool withAlpha) {
    Color from = graphic->FadedColor();
    const Clock& clock = App().GetClock();
    for (double passed = 0; passed < seconds;) {
        co_await NextFrame();
        passed += unscaled ? clock.UnscaledDeltaTime() : clock.DeltaTime();
        Color color = Lerp(from, target, Clamp01(static_cast<float>(passed) / seconds));
        // Without alpha, the present opacity is read at each step, so one set during the fade
        // stays.
        graphic->SetFadedColor(withAlpha ? color : color.WithAlpha(graphic->FadedColor().a));
    }
}
}  // namespace

void Graphic::FadeColor(const Color& target, float seconds, bool unscaledTime, bool withAlpha) {
    // Two fades must not write the tint in turn. The new one starts from wherever the old one
    // stopped.
    _fading.Stop();
    if (seconds > 0 && GetNode()->Active()) {
        _fading = StartRoutine(Fade(this, target, seconds, unscaledTime, withAlpha));
    } else {
        SetFadedColor(withAlpha ? target : target.WithAlpha(_fade.a));
    }
}

void Graphic::FadeAlpha(float alpha, float seconds, bool unscaledTime) {
    FadeColor(_fade.WithAlpha(alpha), seconds, unscaledTime);
}

// ---- Raw images ----

void RawImage::SetTexture(std::shared_ptr<Texture> texture) {
    if (texture == _texture) return;
    _texture = std::move(texture);
    MarkGeometryDirty();
}

void RawImage::SetNativeSize() {
    // A 200 pixel wide texture of which half the width is shown gives a width of 100.
    if (_texture && GetRectangle()) GetRectangle()->SetSize(_texture->Size() * Vec2{_uv.z, _uv.w});
}

void RawImage::BuildGeometry(Mesh& mesh) {
    AddWholePicture(mesh, LocalArea(), TextureArea(), GetColor());
}

Texture* RawImage::MainTexture() const {
    return _texture.get();
}

}  // namespace vellicor::engine
