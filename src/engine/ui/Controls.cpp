/*
 * Turns pointer events into clicks, switched marks and slider values. Setters store the value
 * first and then update the graphics; the quiet ones stop there, while SetOn and SetValue also
 * raise Changed if the value differs. A slider's drag runs from the pointer's place on the track
 * through ValueAt to a share between 0 and 1, and Show turns the stored value back into anchors.
 */
#include "engine/drawing/Image.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace vellicor::engine {

// ---- Button ----

void Button::OnPointerClick(PointerEvent& event) {
    if (event.Button == PointerButton::Primary && IsActive() && IsInteractable()) Clicked();
}

// ---- Toggle ----

void Toggle::OnPointerClick(PointerEvent& event) {
    if (event.Button == PointerButton::Primary && IsActive() && IsInteractable()) SetOn(!_on);
}

void Toggle::SetOn(bool on) {
    if (on == _on) return;
    SetOnQuietly(on);
    Changed(on);
}

void Toggle::SetOnQuietly(bool on) {
    if (on == _on) return;
    _on = on;
    // An inactive toggle takes its new look at once instead of fading.
    ShowMark(!IsActive());
}

void Toggle::SetMark(Graphic* mark) {
    _mark = mark;
    ShowMark(true);
}

void Toggle::OnEnabled() {
    Selectable::OnEnabled();
    ShowMark(true);
}

void Toggle::ShowMark(bool instant) {
    if (_mark) _mark->FadeAlpha(_on ? 1 : 0, instant ? 0 : Colors().FadeDuration);
}

// ---- Slider ----

void Slider::SetRange(float min, float max) {
    _min = min;
    _max = max;
    SetValue(_value);
    // Needed even if the value stays: 5 moves from the middle to a quarter when 0 to 10 becomes 0
    // to 20.
    Show();
}

void Slider::SetWholeNumbers(bool whole) {
    _wholeNumbers = whole;
    SetValue(_value);
}

float Slider::Limit(float value) const {
    // The ends may be given in reverse, but std::clamp needs the lower one first.
    value = std::clamp(value, std::min(_min, _max), std::max(_min, _max));
    return _wholeNumbers ? static_cast<float>(RoundToInt(value)) : value;
}

void Slider::SetValue(float value) {
    // Limited before the comparison, so setting 12 on a slider that stands at its maximum of 10
    // raises nothing.
    value = Limit(value);
    if (value == _value) return;
    SetValueQuietly(value);
    Changed(value);
}

void Slider::SetValueQuietly(float value) {
    _value = Limit(value);
    Show();
}

float Slider::Normalized() const {
    // An empty range gives 0 instead of a division by zero. A reversed one works too: 7 between 10
    // and 0 is at 0.3.
    return _min == _max ? 0 : Clamp01((_value - _min) / (_max - _min));
}

void Slider::SetDirection(SliderDirection direction) {
    _direction = direction;
    Show();
}

void Slider::SetFill(Rectangle* fill) {
    _fill = fill;
    Show();
}

void Slider::SetHandle(Rectangle* handle) {
    _handle = handle;
    Show();
}

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    // Brings the value into the range without raising Changed.
    _value = Limit(_value);
    Show();
}

void Slider::Show() {
    bool wide = _direction == SliderDirection::LeftToRight || _direction == SliderDirection::RightToLeft;
    bool reversed = _direction == SliderDirection::RightToLeft || _direction == SliderDirection::TopToBottom;
    // Place along the axis, from left or bottom: a share of 0.3 from right to left is at 0.7.
    float at = reversed ? 1 - Normalized() : Normalized();
    float Vec2::*axis = wide ? &Vec2::x : &Vec2::y;
    if (_fill) {
        Image* image = _fill->Get<Image>();
        if (image && image->GetType() == ImageType::Filled) {
            image->SetFillAmount(Normalized());
        } else {
            Vec2 min = _fill->AnchorMin(), max = _fill->AnchorMax();
            // The fill spans from the side where the slider starts to the value, so in the case
            // above from 0.7 to 1. Anchors on the other axis stay.
            min.*axis = reversed ? at : 0;
            max.*axis = reversed ? 1 : at;
            _fill->SetAnchors(min, max);
        }
    }
    if (_handle) {
        Vec2 min = _handle->AnchorMin(), max = _handle->AnchorMax();
        min.*axis = max.*axis = at;
        _handle->SetAnchors(min, max);
    }
}

// The parent of the handle, or of the fill if there is no handle, is what the anchors refer to, so
// pointer places are measured on it too. Without such a rectangle the slider's own serves.
Rectangle* Slider::Track() const {
    const Ref<Rectangle>& part = _handle ? _handle : _fill;
    Node* parent = part ? part->GetNode()->Parent() : nullptr;
    return parent && parent->GetRectangle() ? parent->GetRectangle() : GetRectangle();
}

// The point is in the track's local space. The result can lie outside 0 to 1, and a track without
// length gives 0.
float Slider::ValueAt(const Rectangle& track, Vec2 point) const {
    Area area = track.Local();
    Vec2 place = point - area.Min();
    switch (_direction) {
        case SliderDirection::LeftToRight:
            return area.width > 0 ? place.x / area.width : 0;
        case SliderDirection::RightToLeft:
            return area.width > 0 ? 1 - place.x / area.width : 0;
        case SliderDirection::BottomToTop:
            return area.height > 0 ? place.y / area.height : 0;
        default:
            return area.height > 0 ? 1 - place.y / area.height : 0;
    }
}

bool Slider::MayDrag(const PointerEvent& event) const {
    return event.Button == PointerButton::Primary && IsActive() && IsInteractable();
}

// A press on the handle holds it where it was touched, one beside it brings it along.
void Slider::OnPointerDown(PointerEvent& event) {
    if (!MayDrag(event)) return;
    Selectable::OnPointerDown(event);
    _grip = {};
    if (_handle && _handle->ContainsWorld(event.World())) {
        const Node* track = Track()->GetNode();
        Area handle = _handle->Local();
        // Offset from the handle's center to the touch, in the track's space. OnDrag subtracts it:
        // a handle touched 5 units right of its center stays 5 units left of the pointer and does
        // not jump.
        _grip = (track->ToLocal(event.World()) - track->ToLocal(_handle->GetNode()->ToWorld(handle.Center()))).XY();
    } else {
        OnDrag(event);
    }
}

void Slider::OnDrag(PointerEvent& event) {
    if (!MayDrag(event)) return;
    const Rectangle& track = *Track();
    // A pointer beyond the track's ends holds the slider at the nearer end.
    SetNormalized(Clamp01(ValueAt(track, track.GetNode()->ToLocal(event.World()).XY() - _grip)));
}

}  // namespace vellicor::engine
