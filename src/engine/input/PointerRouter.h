#pragma once

#include <optional>
#include <vector>

#include "engine/Node.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::engine {

// The state of one touch while it is routed to controls.
struct Pointer {
    PointerEvent Event;
    bool IsMouse = false;
    std::vector<Ref<Node>> Entered;  // innermost first
    std::vector<Ref<Node>> Spare;    // a reusable buffer, so that a moving finger allocates nothing
    Ref<Node> ClickTarget, DragTarget;
};

// Sends each step of a touch to the controls that it concerns. Any handler may destroy, disable or move anything.
class PointerRouter {
public:
    void Down(Pointer& pointer);
    void Move(Pointer& pointer, Vec2 position);
    void Up(Pointer& pointer, bool cancelled);
    void Wheel(PointerEvent& event);
    // What lies under the finger may have changed without it moving.
    void Look(Pointer& pointer);

    // Sends a click to the nearest handler. Returns false if there is no handler.
    static bool Click(Node* node, PointerEvent& event);
    static Node* FindSelectable(Node* node);

private:
    struct MousePress {
        Vec2 Place;
        double Time = 0;
        int Frame = 0;
        Ref<Node> Target;
        int Count = 1;  // of quick presses on this spot
    };

    void Enter(Pointer& pointer, Node* hit);
    void BeginDrag(Pointer& pointer);
    bool EndsDoubleClick(const Pointer& pointer);

    std::optional<MousePress> _mousePress;  // the last one, unless it became a drag
};

}  // namespace vellicor::engine
