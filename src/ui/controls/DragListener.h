#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::ui {

// Tells of drags that begin and end over an area; it moves nothing.
class DragListener : public Component, public IDragHandler {
public:
    static void Describe(auto& fields) { fields.template Class<DragListener, Component>(); }

    Event<> DragStarted;
    Event<> DragEnded;

    void OnBeginDrag(PointerEvent&) override { DragStarted(); }
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override { DragEnded(); }
};

}  // namespace vellicor::ui
