/*
 * Holds the buttons of the win screen and the column that manages them. A button applies its
 * config to its texts and images and runs the config's action when clicked. The column creates one
 * button per config and forwards subscribing and interactability to each.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/LineLayout.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "screens/win/parts/WinScreenButtonConfig.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::screens {

// One of the win screen's buttons ("win/Button").
class WinScreenButton : public Component {
public:
    // The config is not listed, since Initialize fills it at run time.
    static void Describe(auto& fields) {
        fields.template Class<WinScreenButton, Component>();
        fields("button", &WinScreenButton::_button);
        fields("text", &WinScreenButton::_text);
        fields("localizedText", &WinScreenButton::_localizedText);
        fields("shadow", &WinScreenButton::_shadow);
        fields("background", &WinScreenButton::_background);
        fields("layoutElement", &WinScreenButton::_layoutElement);
        fields("rewardedIcon", &WinScreenButton::_rewardedIcon);
    }

    void Initialize(WinScreenButtonConfig config);
    void Subscribe() { _button->Subscribe(this, &WinScreenButton::OnClick); }
    void Unsubscribe() { _button->UnsubscribeAll(); }
    void SetInteractable(bool interactable) { _button->SetInteractable(interactable); }
    // The preferred size from the layout element, not the rectangle's present one.
    // GetContainerHeight adds up its y.
    Vec2 GetSize() const { return {_layoutElement->PreferredWidth(), _layoutElement->PreferredHeight()}; }

private:
    void OnClick();

    Ref<ui::JexoButton> _button;
    Ref<Text> _text;
    Ref<presentation::LocalizedTmpTextFieldV2> _localizedText;
    Ref<Image> _shadow, _background, _rewardedIcon;
    Ref<LayoutElement> _layoutElement;
    // Kept after Initialize because OnClick needs its action.
    WinScreenButtonConfig _config;
};

// The column of buttons at the foot of the win screen.
class WinScreenButtonsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenButtonsController, Component>();
        fields("buttonTemplate", &WinScreenButtonsController::_buttonTemplate);
        fields("canvasGroup", &WinScreenButtonsController::_canvasGroup);
        fields("layoutGroup", &WinScreenButtonsController::_layoutGroup);
    }

    void Initialize(const std::vector<WinScreenButtonConfig>& configs);
    // Destroys the buttons but keeps both flags, which the next Initialize applies to its new
    // buttons.
    void UnInitialize();
    void Subscribe();
    void Unsubscribe();
    void SetInteractable(bool interactable);
    // A duration of zero or less sets the alpha at once.
    void Fade(float targetAlpha, float duration);
    // Counts the buttons and the gaps between them, and is 0 without buttons.
    float GetContainerHeight() const;

private:
    std::shared_ptr<Template> _buttonTemplate;
    Ref<CanvasGroup> _canvasGroup;
    Ref<VerticalLayout> _layoutGroup;  // the buttons become its children
    std::vector<Ref<WinScreenButton>> _buttonInstances;
    // True from the start, so buttons react to clicks without a call to Subscribe.
    bool _subscribed = true;
    bool _interactable = true;
};

}  // namespace vellicor::screens
