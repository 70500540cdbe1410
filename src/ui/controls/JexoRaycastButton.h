#pragma once

#include "engine/ui/TouchArea.h"
#include "ui/controls/ButtonListeners.h"

namespace vellicor::ui {

// An invisible area that takes touches for the standard button on the same node.
class JexoRaycastButton : public TouchArea, public ButtonListeners {
public:
    static void Describe(auto& fields) { fields.template Class<JexoRaycastButton, TouchArea>(); }

    Button& GetButton() override;
    bool Interactable() { return GetButton().Interactable(); }
    void SetInteractable(bool interactable) { GetButton().SetInteractable(interactable); }

private:
    Ref<Button> _button;
};

}  // namespace vellicor::ui
