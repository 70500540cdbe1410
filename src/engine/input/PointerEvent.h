#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::engine {

class Camera;
class Node;

enum class PointerButton { Primary, Secondary, Middle };

// Describes a touch to its handlers. The same object is used from the press to the release, and a handler that forwards
// it may change it. Positions are in device pixels, with the origin at the lower left.
struct PointerEvent {
    int Finger = 0;
    PointerButton Button = PointerButton::Primary;
    Vec2 Position;
    Vec2 PressPosition;
    Vec2 Delta;         // since the previous event of this touch
    Vec2 Turn;          // of the wheel: how far a page should move for it, up and right above 0
    Ref<Camera> Eye;    // the camera that drew what was pressed; null for an overlay canvas
    Ref<Node> Hit;      // the topmost target under the pointer now
    Ref<Node> Pressed;  // whose handlers took the press, until the release or the start of a drag
    Ref<Node> Dragged;  // whose handlers take the drag
    bool IsDragging = false;
    bool MayClick = true;    // the release may still be a click
    bool Cancelled = false;  // released by the system, not by the finger

    Vec2 Movement() const { return Position - PressPosition; }
    // Returns the position in the world, seen through the camera of the press.
    Vec3 World() const { return ToWorld(Position); }
    Vec3 ToWorld(Vec2 pixel) const;
};

// A component implements these interfaces to receive pointer events. An event goes to all handlers of the nearest node,
// from the topmost target upwards, that has an active handler for it. Every event but the wheel belongs to one finger.
class IPointerDownHandler {
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

// This follows every handled press: at the release, or when another node starts to drag with the touch.
class IPointerUpHandler {
public:
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

// Entering and leaving concern a node together with all below it. A release leaves everything, as a finger does.
class IPointerEnterHandler {
public:
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
class IPointerExitHandler {
public:
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

// A click is a press and a release over the same node, without a drag in between. Of the mouse's double click, only the
// first press is one, except below QuickClicks.
class IPointerClickHandler {
public:
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};

// A drag begins once the finger has moved a little; the potential one is the press itself.
class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    virtual void OnPotentialDrag(PointerEvent& event) {}
    virtual void OnBeginDrag(PointerEvent& event) {}
    virtual void OnDrag(PointerEvent& event) {}
    virtual void OnEndDrag(PointerEvent& event) {}
};

class IWheelHandler {
public:
    virtual ~IWheelHandler() = default;
    virtual void OnWheel(PointerEvent& event) = 0;
};

// The one node that was pressed last, or chosen by code, is selected.
class ISelectionHandler {
public:
    virtual ~ISelectionHandler() = default;
    virtual void OnSelected() = 0;
    virtual void OnDeselected() = 0;
};

}  // namespace vellicor::engine
