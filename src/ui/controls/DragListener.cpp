/*
 * Follows the first finger that begins a drag and ignores others until it ends or the component is
 * disabled.
 */
#include "ui/controls/DragListener.h"

#include <cmath>

namespace vellicor::ui {

void DragListener::OnBeginDrag(PointerEvent& event) {
    if (_finger && _finger != event.Finger) return;
    _finger = event.Finger;
    // Updates the travel first, so the direction is judged by this drag: (8, 3) is horizontal, (5,
    // 5) isn't.
    OnDrag(event);
    _isHorizontal = std::abs(_travel.x) > std::abs(_travel.y);
    DragStarted();
}

void DragListener::OnDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    _travel = event.Movement();
    if (GetNode()->WorldScale().x < 0) _travel.x = -_travel.x;
}

void DragListener::OnEndDrag(PointerEvent& event) {
    if (_finger != event.Finger) return;
    OnDrag(event);
    _finger.reset();
    DragEnded();
}

}  // namespace vellicor::ui
