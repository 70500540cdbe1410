#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::ui {

// Reports drags that begin and end over an area, one finger at a time; it moves nothing.
class DragListener : public Component, public IDragHandler {
public:
    static void Describe(auto& fields) { fields.template Class<DragListener, Component>(); }

    Event<> DragStarted;
    Event<> DragEnded;

    // Of the present or the last drag: pixels from the press. In a mirrored window x grows to the left, as its layout does.
    Vec2 Travel() const { return _travel; }
    bool IsHorizontal() const { return _isHorizontal; }  // judged when the drag began

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnDisabled() override { _finger.reset(); }

private:
    std::optional<int> _finger;
    Vec2 _travel;
    bool _isHorizontal = false;
};

}  // namespace vellicor::ui
