#pragma once

#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/drawing/Drawable.h"

namespace vellicor::engine {

class Canvas;

// A visible part of the interface: it fills its rectangle, inside a canvas.
class Graphic : public Drawable {
public:
    static void Describe(auto& fields) {
        fields.template Class<Graphic, Drawable>();
        fields("color", &Graphic::_color);
        fields("raycastTarget", &Graphic::_raycastTarget);
        fields("raycastPadding", &Graphic::_raycastPadding);
        fields("maskable", &Graphic::_maskable);
    }

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    // These decide whether touches hit the graphic, and how far the touch area lies inside the rectangle (left, bottom,
    // right, top). Negative values enlarge the area.
    bool IsRaycastTarget() const { return _raycastTarget; }
    void SetRaycastTarget(bool target) { _raycastTarget = target; }
    Vec4 RaycastPadding() const { return _raycastPadding; }
    // Refines the hit test within the touch area. The point is in the node's space.
    virtual bool IsHitAt(Vec2 localPoint) const { return true; }

    bool IsMaskable() const { return _maskable; }  // false shows through the masks above
    void SetMaskable(bool maskable);

    Canvas* GetCanvas() const;

    // These return the size that shows the content without stretching, or -1 if there is no such size.
    virtual float PreferredWidth() const { return -1; }
    virtual float PreferredHeight() const { return -1; }

    // Fades to a tint that multiplies the graphic's own colour. Controls use it to show their states.
    virtual void FadeColor(const Color& target, float seconds, bool unscaledTime = true, bool withAlpha = true);
    void FadeAlpha(float alpha, float seconds, bool unscaledTime = true);
    const Color& FadedColor() const { return _fade; }
    void SetFadedColor(const Color& color);
    Color Tint() const override { return _fade; }

    // Call this when the graphic's preferred size has changed.
    void MarkLayoutDirty();

    void Join(const DrawingBranch& branch, DrawingList& list) override;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnResized() override;

protected:
    void BuildGeometry(Mesh& mesh) override;  // the rectangle in one colour
    Area LocalArea() const;
    // In a small window, a line can be thinner than a pixel and fall between two rows of them.
    Area AtLeastAPixel(Area area) const;

private:
    Color _color;
    bool _raycastTarget = true;
    Vec4 _raycastPadding;
    bool _maskable = true;
    Color _fade;
    RoutineHandle _fading;
};

}  // namespace vellicor::engine
