/*
 * Overwrites single states of a button's tint colours with those of the theme. The colours are
 * copied from the button, changed property by property and set back in one go, so states without a
 * property keep what they had.
 */
#include "ui/controls/ThemedButton.h"

#include "presentation/themes/ThemeManager.h"

namespace vellicor::ui {

namespace {

Color& ColorOf(SelectionColors& colors, ButtonState state) {
    switch (state) {
        case ButtonState::Normal:
            return colors.Normal;
        case ButtonState::Highlighted:
            return colors.Highlighted;
        case ButtonState::Pressed:
            return colors.Pressed;
        case ButtonState::Selected:
            return colors.Selected;
        case ButtonState::Disabled:
            return colors.Disabled;
    }
    // Reached only by a number outside the enum, which a cast can produce.
    throw std::out_of_range("state");
}

}  // namespace

void ThemedButton::OnApply() {
    if (!_button) return;
    SelectionColors colors = _button->Colors();
    for (const ThemeButtonProperty& property : _properties) ApplyButtonPropertyToBlock(property, colors);
    _button->SetColors(colors);
}

void ThemedButton::ApplyButtonPropertyToBlock(const ThemeButtonProperty& property, SelectionColors& colorBlock) {
    Color themed;
    // A key that the theme lacks leaves this state's colour alone.
    if (!presentation::ThemeManager::GetColorStatic(property.Key, themed)) return;
    Color& color = ColorOf(colorBlock, property.State);
    // Takes the alpha from the colour about to be replaced.
    color = property.UseAlpha ? themed : themed.WithAlpha(color.a);
}

}  // namespace vellicor::ui
