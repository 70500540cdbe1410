/*
 * Turns pointer events into taps, long presses, drags and resizes. The press and release handlers
 * only record times, the number of releases and what the current press may still become. OnUpdate
 * then lets Recognize decide, because a single tap or a long press is known only after time has
 * passed. A press that turns into a drag clears _mayClick and is no longer a tap.
 */
#include "devtools/menu/views/PirkDraggable.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::devtools {

namespace {

constexpr double DoubleTapSeconds = 0.2, LongPressSeconds = 0.7;
constexpr Vec2 MinResizedSize{128, 64};

}  // namespace

void PirkDraggable::OnCreated() {
    App().FocusChanged.AddCall(this, [this](bool hasFocus) {
        if (!hasFocus) Cancel();
    });
}

void PirkDraggable::OnUpdate() {
    const Vec2 parentSize = GetNode()->Parent()->GetRectangle()->Size();
    if (Distance(parentSize, _parentSize) > 0.001f) {
        _parentSize = parentSize;
        Call(ParentSizeChanged);
    }
    if (_useLongClick && _mayClick) Recognize();
}

void PirkDraggable::OnPointerDown(PointerEvent& event) {
    _downTime = App().GetClock().UnscaledTime();
    _mayClick = !_clickableArea || _clickableArea->ContainsWorld(event.World());
    if (!_mayClick) _clicks = 0;  // a tap that nothing will report must not block later drags
    // After a first tap _clicks is 1, so the second press of a double tap can start neither a drag
    // nor a resize.
    _mayDrag = _mayClick && _clicks == 0;
    _mayResize = _clicks == 0 && _resizeArea && _resizeArea->ContainsWorld(event.World());
}

void PirkDraggable::OnPointerUp(PointerEvent&) {
    if (_useLongClick && _mayClick && ++_clicks == 1) _clickTime = App().GetClock().UnscaledTime();
}

void PirkDraggable::OnBeginDrag(PointerEvent& event) {
    if (!_mayDrag && !_mayResize) return;
    _mayClick = false;
    // Measured from where the press began, so the node does not jump by the distance the pointer
    // moved before the drag was noticed.
    _dragOffset = GetNode()->WorldPosition() - event.ToWorld(event.PressPosition);
    Call(BeginDrag);
}

void PirkDraggable::OnDrag(PointerEvent& event) {
    if (_mayResize) return Resize(event.Delta);
    if (!_mayDrag) return;
    GetNode()->SetWorldPosition(event.World() + _dragOffset);
    if (Drag) Drag(GetRectangle()->AnchoredPosition());
}

void PirkDraggable::OnEndDrag(PointerEvent&) {
    if (!_mayDrag && !_mayResize) return;
    _mayDrag = _mayResize = false;
    Call(EndDrag);
}

void PirkDraggable::Cancel() {
    _mayClick = _mayDrag = _mayResize = false;
    _clicks = 0;
}

void PirkDraggable::Recognize() {
    const double now = App().GetClock().UnscaledTime();
    const Action* gesture = nullptr;
    // Both times count from the first release: after one at 1.00 s, a second at 1.15 s makes a
    // double tap, while without it Click follows in the first update after 1.20 s.
    if (_clicks >= 2) {
        gesture = &DoubleClick;
    } else if (_clicks == 1) {
        if (now - _clickTime > DoubleTapSeconds) gesture = &Click;
    } else if (now - _downTime > LongPressSeconds) {
        gesture = &LongClick;
    }
    if (!gesture) return;
    // Reset before the call, or the next update would report the same gesture again.
    _mayClick = false;
    _clicks = 0;
    Call(*gesture);
}

void PirkDraggable::Resize(Vec2 pixels) {
    const Vec2 growth = pixels / GetNode()->WorldScale().XY();
    // Moving down makes y negative but the window taller: at scale 2, a delta of (20, -10) adds 10
    // to the width and 5 to the height.
    const Vec2 size = GetRectangle()->Size() + Vec2{growth.x, -growth.y};
    _mayResize = size.x >= MinResizedSize.x && size.y >= MinResizedSize.y;
    if (_mayResize) GetRectangle()->SetSize(size);
}

}  // namespace vellicor::devtools
