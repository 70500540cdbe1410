#pragma once

#include "ui/controls/ButtonListeners.h"

namespace vellicor::ui {

// The game's way to the standard button on the same node.
class JexoButton : public Component, public ButtonListeners {
public:
    static void Describe(auto& fields) { fields.template Class<JexoButton, Component>(); }

    Button& GetButton() override;
    void SetInteractable(bool interactable) { GetButton().SetInteractable(interactable); }

private:
    Ref<Button> _button;
};

}  // namespace vellicor::ui
