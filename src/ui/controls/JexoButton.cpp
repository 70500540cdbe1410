/*
 * Finds the standard button on the same node at the first call and keeps it for later ones.
 */
#include "ui/controls/JexoButton.h"

#include "ui/controls/JexoRaycastButton.h"

namespace vellicor::ui {

Button& JexoButton::GetButton() {
    if (!_button) _button = Get<Button>();
    return *_button;
}

Button& JexoRaycastButton::GetButton() {
    if (!_button) _button = Get<Button>();
    return *_button;
}

}  // namespace vellicor::ui
