/*
 * Both button classes look up their Button component on first use and keep it for later calls.
 */
#include "screens/common/JexoButton.h"

#include "screens/common/JexoRaycastButton.h"

namespace vellicor::screens {

Button& JexoButton::GetButton() {
    if (!_button) _button = Get<Button>();
    return *_button;
}

Button& JexoRaycastButton::GetButton() {
    if (!_button) _button = Get<Button>();
    return *_button;
}

}  // namespace vellicor::screens
