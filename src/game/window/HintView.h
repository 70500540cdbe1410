#pragma once

#include <functional>

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "game/hints/HintButtonExpanderBase.h"
#include "game/hints/HintButtonPlacement.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::app {
class IAdsVellicorManager;
}
namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::game {

// A hint button and what it shows of the player's hints. What it shows is up to the logic in force; each part may be
// missing.
class HintView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<HintView, Component>();
        fields("hintButton", &HintView::_hintButton);
        fields("button", &HintView::_button);
        fields("amountText", &HintView::_hintButtonAmountText);
        fields("amountContainer", &HintView::_hintButtonAmountContainer);
        fields("videoIconContainer", &HintView::_hintButtonVideoIconContainer);
        fields("adText", &HintView::_adText);
        fields("plusText", &HintView::_plusText);
        fields("plusIcon", &HintView::_hintButtonPlusIcon);
        fields("placement", &HintView::Placement);
        fields("expander", &HintView::_expander);
        fields("circleSize", &HintView::CircleSize);
        fields("circleColor", &HintView::CircleColor);
    }

    HintButtonPlacement Placement = HintButtonPlacement::Primary;
    int CircleSize = 54;  // of the circle around a hint that has just been added
    Color CircleColor;

    void Initialize(app::IAdsVellicorManager& ads, savedata::PlayerData& playerData);
    void Subscribe(std::function<void(HintButtonPlacement)> onBoosterButton);
    void UnsubscribeAll();
    void SetActive(bool active);
    void SetInteractable(bool interactable);
    void UpdateHintView();  // after a change of the player's hints

    Text* HintButtonAmountText() const { return _hintButtonAmountText.Get(); }
    Node* HintButtonAmountContainer() const { return _hintButtonAmountContainer.Get(); }
    Node* HintButtonVideoIconContainer() const { return _hintButtonVideoIconContainer.Get(); }
    Node* AdText() const { return _adText.Get(); }
    Node* PlusText() const { return _plusText.Get(); }
    Image* HintButtonPlusIcon() const { return _hintButtonPlusIcon.Get(); }
    Rectangle* VideoIconContainer() const;
    Rectangle* HintAmountContainer() const;
    Rectangle* RectTransform() const { return GetRectangle(); }
    HintButtonExpanderBase* Expander() const { return _expander.Get(); }

    void OnDestroyed() override { UnsubscribeAll(); }

private:
    Ref<ui::JexoButton> _hintButton;
    Ref<Button> _button;  // a second one, which can be pressed whenever the first can
    Ref<Text> _hintButtonAmountText;
    Ref<Node> _hintButtonAmountContainer, _hintButtonVideoIconContainer, _adText, _plusText;
    Ref<Image> _hintButtonPlusIcon;
    Ref<HintButtonExpanderBase> _expander;
    Ref<app::IAdsVellicorManager> _ads;
    Ref<savedata::PlayerData> _playerData;
};

}  // namespace vellicor::game
