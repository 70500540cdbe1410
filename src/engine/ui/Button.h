#pragma once

#include "engine/ui/Selectable.h"

namespace vellicor::engine {

// Raises an event when it is pressed and released.
class Button : public Selectable, public IPointerClickHandler {
public:
    static void Describe(auto& fields) { fields.template Class<Button, Selectable>(); }

    Event<> Clicked;

    void OnPointerClick(PointerEvent& event) override;
};

}  // namespace vellicor::engine
