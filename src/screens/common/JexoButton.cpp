#include "screens/common/JexoButton.h"

namespace vellicor::screens {

Button& JexoButton::GetButton() {
    if (!_button) _button = Get<Button>();
    return *_button;
}

}  // namespace vellicor::screens
