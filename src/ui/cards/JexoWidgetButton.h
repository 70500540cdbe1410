#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "ui/cards/JexoWidgetData.h"

namespace vellicor::ui::cards {

// The button in a card's header. It is as wide as its text needs, and takes its colours from the theme unless the
// module gives its own.
class JexoWidgetButton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoWidgetButton, Component>();
        fields("background", &JexoWidgetButton::ButtonBackground);
        fields("button", &JexoWidgetButton::Button);
        fields("rect", &JexoWidgetButton::ButtonRect);
        fields("text", &JexoWidgetButton::Text);
        fields("group", &JexoWidgetButton::ButtonCanvasGroup);
        fields("themeKeyBackground", &JexoWidgetButton::ThemeKeyBackground);
        fields("themeKeyText", &JexoWidgetButton::ThemeKeyText);
        fields("minWidth", &JexoWidgetButton::MinWidth);
        fields("paddings", &JexoWidgetButton::Paddings);
    }

    Ref<Image> ButtonBackground;
    Ref<engine::Button> Button;
    Ref<Rectangle> ButtonRect;
    Ref<engine::Text> Text;
    Ref<CanvasGroup> ButtonCanvasGroup;
    std::string ThemeKeyBackground = "WidgetsBaseButton";
    std::string ThemeKeyText = "WidgetsBaseButtonText";
    float MinWidth = 72;
    float Paddings = 10;  // on each side of the text

    virtual void Initialize(std::shared_ptr<JexoWidgetButtonData> data,
                            std::shared_ptr<JexoAbstractWidgetControllerData> widgetData);
    virtual void Subscribe();
    virtual void Unsubscribe();
    // Does nothing while the button is inactive.
    virtual void UpdateText();
    virtual void UpdateButtonColors();

protected:
    virtual void OnLanguageChange() { UpdateText(); }
    virtual void OnClick();

    std::shared_ptr<JexoWidgetButtonData> Data;
    std::shared_ptr<JexoAbstractWidgetControllerData> WidgetData;

private:
    bool _isSubscribed = false;
};

}  // namespace vellicor::ui::cards
