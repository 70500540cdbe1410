#pragma once

#include "engine/ui/Button.h"
#include "presentation/themes/ThemedComponent.h"

namespace vellicor::ui {

enum class ButtonState : int32_t { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 };

// A theme colour for one state of a button.
struct ThemeButtonProperty {
    static void Describe(auto& fields) {
        fields.template Class<ThemeButtonProperty>();
        fields("state", &ThemeButtonProperty::State);
        fields("key", &ThemeButtonProperty::Key);
        fields("useAlpha", &ThemeButtonProperty::UseAlpha);
    }
    ButtonState State = ButtonState::Normal;
    std::string Key;
    bool UseAlpha = true;  // false: the opacity stays as the template has it
};

// Puts theme colours into the tint of a standard button.
class ThemedButton : public presentation::ThemedComponent {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedButton, ThemedComponent>();
        fields("button", &ThemedButton::_button);
        fields("properties", &ThemedButton::_properties);
    }

protected:
    void OnApply() override;
    virtual void ApplyButtonPropertyToBlock(const ThemeButtonProperty& property, SelectionColors& colorBlock);

private:
    Ref<Button> _button;
    std::vector<ThemeButtonProperty> _properties;
};

}  // namespace vellicor::ui
