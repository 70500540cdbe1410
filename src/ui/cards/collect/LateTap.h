#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::ui {
class IWindowsManager;
}

namespace vellicor::ui::cards {

// The earnings still fly while the host's buttons are back already. Whoever taps one of them then is not ignored: this
// surface lies over everything then, and keeps the last tap until the host takes input.
class LateTap : public Component, public IPointerClickHandler {
public:
    static void Describe(auto& fields) { fields.template Class<LateTap, Component>(); }

    void ListenAfter(float seconds);
    void Deliver(Ref<IWindowsManager> windows);

    void OnPointerClick(PointerEvent& event) override { _tap = event; }

private:
    static Routine Click(PointerEvent tap, Ref<IWindowsManager> windows);

    std::optional<PointerEvent> _tap;
};

}  // namespace vellicor::ui::cards
