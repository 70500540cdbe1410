#pragma once

#include <functional>
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/localization/LocalizedTmpComponent.h"
#include "ui/controls/UiElementsTheme.h"
#include "ui/windows/templates/TabBarButtonType.h"

namespace vellicor::ui {

// One tab: an icon and a label, coloured by whether it is the active one.
class TabBarButton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TabBarButton, Component>();
        fields("type", &TabBarButton::ButtonType);
        fields("text", &TabBarButton::Text);
        fields("button", &TabBarButton::_button);
        fields("icon", &TabBarButton::_icon);
        fields("graphics", &TabBarButton::_graphics);
        fields("textField", &TabBarButton::_textField);
        fields("minPadding", &TabBarButton::_minPadding);
        fields("spaceBetweenIconAndText", &TabBarButton::_spaceBetweenIconAndText);
        fields("enabledColorKey", &TabBarButton::_enabledColorKey);
        fields("disabledColorKey", &TabBarButton::_disabledColorKey);
    }

    TabBarButtonType ButtonType = TabBarButtonType::Empty;
    Ref<engine::Text> Text;

    bool State() const { return _state; }
    virtual void SetState(bool isActive);

    virtual void Initialize();  // the label is in the language from here on, and can be measured
    virtual void OnSubscribe(std::function<void(TabBarButtonType)> onClick);
    virtual void OnUnsubscribe();
    void Place(float x, float width);      // from the bar's left edge, over its full height
    virtual void UpdateLayoutForTablet();  // icon and label side by side, in the middle

private:
    Ref<Button> _button;
    Ref<Rectangle> _icon;
    std::vector<Ref<Graphic>> _graphics;
    Ref<presentation::LocalizedTmpComponent> _textField;  // the label's own unless set
    float _minPadding = 8;
    float _spaceBetweenIconAndText = 8;
    UiElementsThemeColorKey _enabledColorKey = UiElementsThemeColorKey::tab_bar_enable;
    UiElementsThemeColorKey _disabledColorKey = UiElementsThemeColorKey::tab_bar_disable;
    bool _state = false;
};

}  // namespace vellicor::ui
