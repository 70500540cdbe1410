/*
 * Finds button layouts and styles by their kind with a linear search over the settings' lists.
 * Null entries are skipped, and of duplicates the first in the list wins.
 */
#include "ui/controls/UiElementsController.h"

#include <algorithm>

namespace vellicor::ui {

std::shared_ptr<JexoButtonLayout> UiElementsControllerScriptableSettings::GetButtonLayouts(
    ButtonLayoutType type) const {
    auto found = std::find_if(ButtonLayouts.begin(), ButtonLayouts.end(),
                              [&](const auto& layout) { return layout && layout->Layout == type; });
    return found == ButtonLayouts.end() ? nullptr : *found;
}

std::shared_ptr<JexoButtonStyle> UiElementsControllerScriptableSettings::GetButtonStyle(ButtonStyle style) const {
    auto found = std::find_if(ButtonStyles.begin(), ButtonStyles.end(),
                              [&](const auto& entry) { return entry && entry->Style == style; });
    // Null tells the caller that the list has no such style; there is no fallback to another.
    return found == ButtonStyles.end() ? nullptr : *found;
}

}  // namespace vellicor::ui
