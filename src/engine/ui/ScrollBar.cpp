/*
 * Turns a size and a value into the handle's anchors, and a finger's place along the track back
 * into a value. A press notes where the finger sits on the handle and then runs the drag code. The
 * event comes from there alone, so an owner can call `Show` without hearing itself.
 */
#include "engine/ui/ScrollBar.h"

#include <algorithm>

namespace vellicor::engine {

void ScrollBar::SetHandle(Rectangle* handle, bool vertical) {
    _handle = handle;
    _vertical = vertical;
    Show(_size, _value);
}

void ScrollBar::Show(float size, float value) {
    _size = Clamp01(size);
    _value = value;
    if (!_handle) return;
    // The handle's start moves only in what the handle leaves free: size 0.25 and value 0.5 give
    // anchors from 0.375 to 0.625.
    float start = Clamp01(value) * (1 - _size);
    float Vec2::* axis = _vertical ? &Vec2::y : &Vec2::x;
    Vec2 min = _handle->AnchorMin(), max = _handle->AnchorMax();
    min.*axis = start;
    max.*axis = start + _size;
    _handle->SetAnchors(min, max);
}

float ScrollBar::At(const PointerEvent& event) const {
    Node* parent = _handle ? _handle->GetNode()->Parent() : nullptr;
    const Rectangle* track = parent && parent->GetRectangle() ? parent->GetRectangle() : GetRectangle();
    Area area = track->Local();
    Vec2 place = track->GetNode()->ToLocal(event.World()).XY() - area.Min();
    float length = _vertical ? area.height : area.width;
    return length > 0 ? (_vertical ? place.y : place.x) / length : 0;
}

// A press beside the handle brings its middle there.
void ScrollBar::OnPointerDown(PointerEvent& event) {
    if (event.Button != PointerButton::Primary || !IsInteractable()) return;
    Selectable::OnPointerDown(event);
    _held = true;
    float start = Clamp01(_value) * (1 - _size), at = At(event);
    // With size 0.2 and value 0.5, a press at 0.9 misses the handle at 0.4 to 0.6, so the value
    // becomes (0.9 - 0.1) / 0.8 = 1.
    _grip = at >= start && at < start + _size ? at - start : _size / 2;
    OnDrag(event);
}

void ScrollBar::OnDrag(PointerEvent& event) {
    // A handle as long as the bar can't move, and `1 - _size` would be a division by zero below.
    if (!_held || _size >= 1) return;
    float value = Clamp01((At(event) - _grip) / (1 - _size));
    if (value == _value) return;
    Show(_size, value);
    Changed(value);
}

void ScrollBar::OnPointerUp(PointerEvent& event) {
    _held = false;
    Selectable::OnPointerUp(event);
}

void ScrollBar::OnEndDrag(PointerEvent&) {
    _held = false;
}

void ScrollBar::OnEnabled() {
    Selectable::OnEnabled();
    Show(_size, _value);
}

void ScrollBar::OnDisabled() {
    _held = false;
    Selectable::OnDisabled();
}

}  // namespace vellicor::engine
