/*
 * Works out a node's rectangle from its anchors, pivot, size delta and anchored position, relative
 * to the parent's rectangle. The size is not stored: Size derives it on each call, asking the
 * parent if the anchors differ. Setters that affect size or pivot end in Changed, which marks the
 * node as moved and passes the news to hooks, layout and children, while a new anchored position
 * only marks it as moved. The other setters build on these, and the world queries put Local
 * through the node's transform.
 */
#include "engine/Rectangle.h"

#include "engine/Application.h"
#include "engine/Hooks.h"
#include "engine/ui/Layout.h"

namespace vellicor::engine {

Vec2 Rectangle::ParentSize() const {
    const Node* parent = GetNode()->_parent;
    return parent && parent->_rectangle ? parent->_rectangle->Size() : Vec2{};
}

// Measured from the parent's pivot. For a 200 by 100 parent with its pivot at the centre, anchors
// both at (1, 1) give (0.5, 0.5) * size = (100, 50).
Vec2 Rectangle::AnchorPoint() const {
    const Node* parent = GetNode()->_parent;
    if (!parent || !parent->_rectangle) return {};
    Vec2 fraction = _anchorMin + (_anchorMax - _anchorMin) * _pivot - parent->_rectangle->_pivot;
    return fraction * parent->_rectangle->Size();
}

Vec2 Rectangle::Size() const {
    if (_anchorMin == _anchorMax) return _sizeDelta;
    return ParentSize() * (_anchorMax - _anchorMin) + _sizeDelta;
}

Area Rectangle::Local() const {
    Vec2 size = Size();
    return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
}

void Rectangle::Changed(bool resized) {
    Node* node = GetNode();
    if (!node) return;
    node->_moved = false;  // the whole branch is marked again, since its sizes may differ
    node->MarkMoved();
    if (!resized) return;
    if (Application* application = Application::Running()) {
        application->GetHooks().Resized(node);
        if (node->_parent && node->_parent->_hasLayoutGroup) application->GetLayout().ChildResized(node);
    }
    for (const auto& child : node->_children) {
        if (child->_rectangle) child->_rectangle->ParentChanged(true);
    }
}

void Rectangle::ParentChanged(bool resized) {
    // With equal anchors the size is just _sizeDelta, so the parent's size has no effect and the
    // recursion stops here.
    if (resized && _anchorMin != _anchorMax) Changed(true);
}

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    Changed(true);
}

void Rectangle::SetPivot(Vec2 pivot) {
    if (pivot == _pivot) return;
    _pivot = pivot;
    Changed(true);
}

void Rectangle::SetPivotInPlace(Vec2 pivot) {
    Vec3 shift = GetNode()->Scale() * Vec3((pivot - _pivot) * Size());
    // Read before SetPivot, because AnchorPoint depends on the pivot. For a size of 100 by 40,
    // going from pivot (0, 0) to (0.5, 0.5) shifts by (50, 20), scaled and rotated into the
    // parent's space.
    Vec3 position = GetNode()->Position() + GetNode()->Rotation() * Vec3{shift.x, shift.y, 0};
    SetPivot(pivot);
    GetNode()->SetPosition(position);
}

void Rectangle::SetAnchoredPosition(Vec2 position) {
    if (position == _anchoredPosition) return;
    _anchoredPosition = position;
    GetNode()->MarkMoved();
}

void Rectangle::SetSizeDelta(Vec2 delta) {
    if (delta == _sizeDelta) return;
    _sizeDelta = delta;
    Changed(true);
}

void Rectangle::SetSize(Vec2 size) {
    // The inverse of Size: under a parent 200 wide with anchors 0 and 1, a width of 150 needs a
    // delta of -50.
    SetSizeDelta(size - ParentSize() * (_anchorMax - _anchorMin));
}
void Rectangle::SetWidth(float width) {
    SetSize({width, Size().y});
}
void Rectangle::SetHeight(float height) {
    SetSize({Size().x, height});
}

Vec2 Rectangle::OffsetMin() const {
    return _anchoredPosition - _sizeDelta * _pivot;
}
Vec2 Rectangle::OffsetMax() const {
    return _anchoredPosition + _sizeDelta * (Vec2{1, 1} - _pivot);
}

void Rectangle::SetOffsetMin(Vec2 offset) {
    // Taken before the size changes, so that the opposite edges stay put. With offsets 10 and 110
    // and pivot 0.5, a new minimum of 30 gives delta 80 and position 70, and the maximum is still
    // 110.
    Vec2 max = OffsetMax();
    SetSizeDelta(max - offset);
    SetAnchoredPosition(offset + _sizeDelta * _pivot);
}

void Rectangle::SetOffsetMax(Vec2 offset) {
    Vec2 min = OffsetMin();
    SetSizeDelta(offset - min);
    SetAnchoredPosition(min + _sizeDelta * _pivot);
}

void Rectangle::SetInsetAndSize(Edge edge, float inset, float size) {
    bool horizontal = edge == Edge::Left || edge == Edge::Right;
    bool far = edge == Edge::Right || edge == Edge::Top;
    float Vec2::* axis = horizontal ? &Vec2::x : &Vec2::y;
    Vec2 min = _anchorMin, max = _anchorMax, delta = _sizeDelta, position = _anchoredPosition;
    // Both anchors go to the chosen edge, on this axis only; the other axis keeps its values.
    min.*axis = max.*axis = far ? 1.0f : 0.0f;
    delta.*axis = size;
    // The inset counts inwards, hence the minus at the far edges: inset 10, size 100 and pivot 0.5
    // give -60 there and 60 at the near ones.
    position.*axis = far ? -inset - size * (1 - _pivot.*axis) : inset + size * _pivot.*axis;
    SetAnchors(min, max);
    SetSizeDelta(delta);
    SetAnchoredPosition(position);
}

void Rectangle::Stretch(float margin) {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-2 * margin, -2 * margin});
    // Makes the margins equal for any pivot: with pivot 0 and margin 10 the position is 10, so the
    // offsets are 10 and -10.
    SetAnchoredPosition({(_pivot.x - 0.5f) * -2 * margin, (_pivot.y - 0.5f) * -2 * margin});
}

std::array<Vec3, 4> Rectangle::WorldCorners() const {
    Area area = Local();
    const Transform3& world = GetNode()->World();
    return {world.Point({area.x, area.y}), world.Point({area.x, area.MaxY()}), world.Point({area.MaxX(), area.MaxY()}),
            world.Point({area.MaxX(), area.y})};
}

Area Rectangle::WorldBounds() const {
    auto corners = WorldCorners();
    Vec2 min = corners[0].XY(), max = min;
    // A rotation can make any corner the outermost one, so all four are compared.
    for (Vec3 corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return Area::Of(min, max);
}

bool Rectangle::ContainsWorld(Vec3 worldPoint) const {
    // HasArea is tested first because ToLocal inverts the transform. The point takes the node's
    // own depth, so its z has no influence.
    return GetNode()->World().HasArea() &&
           Local().Contains(GetNode()->ToLocal({worldPoint.x, worldPoint.y, GetNode()->World().origin.z}).XY());
}

}  // namespace vellicor::engine
