#pragma once

#include "engine/Rectangle.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::game {

// Lifts parts of the screen above a fade that covers everything else, and puts them back. Meanwhile something of their
// size keeps their places free.
class FadeSpotlight : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<FadeSpotlight, Component>(); }

    void Grab(Rectangle* target);
    void Return(Rectangle* target);
    void ReturnAll();

private:
    struct GrabbedElement {
        Ref<Rectangle> Target;
        Ref<Node> OriginalParent;
        int OriginalSiblingIndex = 0;
        Vec2 OriginalPosition;
        Ref<Node> Placeholder;
    };
    std::vector<GrabbedElement> _grabbed;
};

// Keeps drags and the wheel from what lies behind it.
class EmptyDragArea : public Component, public IDragHandler, public IWheelHandler {
public:
    static void Describe(auto& fields) { fields.template Class<EmptyDragArea, Component>(); }
    void OnWheel(PointerEvent&) override {}
};

}  // namespace vellicor::game
