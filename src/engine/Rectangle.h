#pragma once

#include <array>

#include "engine/Component.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

enum class Edge { Left, Right, Top, Bottom };

// Gives a node an extent, relative to its parent's. The anchors are fractions of the parent's rectangle, `SizeDelta` is
// the size beyond what the anchors span, and `AnchoredPosition` is the offset from the anchors to the pivot. Add the
// rectangle before any component that needs it, and never remove it.
class Rectangle : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<Rectangle, Component>();
        fields("anchorMin", &Rectangle::_anchorMin);
        fields("anchorMax", &Rectangle::_anchorMax);
        fields("pivot", &Rectangle::_pivot);
        fields("position", &Rectangle::_anchoredPosition);
        fields("size", &Rectangle::_sizeDelta);
    }

    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchorMax(Vec2 max) { SetAnchors(_anchorMin, max); }
    Vec2 Pivot() const { return _pivot; }
    void SetPivot(Vec2 pivot);
    // Moves the pivot and leaves the rectangle where it is.
    void SetPivotInPlace(Vec2 pivot);
    Vec2 AnchoredPosition() const { return _anchoredPosition; }
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vec2 delta);

    Vec2 Size() const;
    Area Local() const;       // in the node's own space, whose origin is the pivot
    void SetSize(Vec2 size);  // leaves the anchors as they are
    void SetWidth(float width);
    void SetHeight(float height);
    // These return the offsets of the lower left and upper right corners from their anchors.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    // Anchors one axis to a parent's edge.
    void SetInsetAndSize(Edge edge, float inset, float size);
    void Stretch(float margin = 0);  // covers the whole parent

    // The order is bottom-left, top-left, top-right, bottom-right.
    std::array<Vec3, 4> WorldCorners() const;
    Area WorldBounds() const;
    bool ContainsWorld(Vec3 worldPoint) const;  // ignores z

private:
    friend class Node;

    Vec2 ParentSize() const;
    Vec2 AnchorPoint() const;  // where an anchored position of 0 puts the pivot, in the parent's space
    void Changed(bool resized);
    void ParentChanged(bool resized);

    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vec2 _anchoredPosition, _sizeDelta{100, 100};
};

}  // namespace vellicor::engine
