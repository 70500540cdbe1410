/*
 * Keeps an on/off state and shows it as a colour, an active node or a sliding knob. SetOn stores
 * and shows a new state through the virtual SetIsOn, then raises IsOnChanged, while a direct call
 * of SetIsOn does the same without the event. Each override calls the base first, which does the
 * storing.
 */
#include "devtools/menu/widgets/PirkToggle.h"

#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

void PirkToggle::SetOn(bool isOn) {
    if (isOn == _isOn) return;
    SetIsOn(isOn);
    IsOnChanged(this, isOn);
}

void PirkToggle::SetInteractable(bool interactable) {
    if (_button) _button->SetInteractable(interactable);
}

void PirkToggle::OnCreated() {
    if (!_button) _button = Get<Button>();
    if (_button) _button->Clicked.AddCall(this, [this] { SetOn(!_isOn); });
    // Shows the state from the template without raising IsOnChanged.
    SetIsOn(_isOn);
}

void PirkToggleColor::SetIsOn(bool isOn) {
    PirkToggle::SetIsOn(isOn);
    _mark->SetColor(isOn ? _onColor : _offColor);
}

void PirkToggleObject::SetIsOn(bool isOn) {
    PirkToggle::SetIsOn(isOn);
    _mark->SetActive(isOn);
}

void PirkToggleSwitch::SetIsOn(bool isOn) {
    PirkToggle::SetIsOn(isOn);
    Get<Toggle>()->SetOnQuietly(isOn);
    _background->SetColor(isOn ? _onColor : _offColor);
    _knob->SetAnchoredPosition({isOn ? _knobOffset : -_knobOffset, _knob->AnchoredPosition().y});
}

void PirkToggleSwitch::SetInteractable(bool interactable) {
    Get<Toggle>()->SetInteractable(interactable);
    // Saved once, before the title first turns gray here, so a second call with false doesn't save
    // the gray.
    if (!_titleColor) _titleColor = _title->GetColor();
    _title->SetColor(interactable ? *_titleColor : PirkUiExtensions::GrayColor);
}

void PirkToggleSwitch::SetSingleOrTopUI(bool isSingle) {
    Get<PirkSplitable>()->SetSprite(isSingle ? SplitableSpriteType::Single : SplitableSpriteType::Top);
}

void PirkToggleSwitch::SetMiddleOrBottomUI(bool isMiddle) {
    auto* look = Get<PirkSplitable>();
    look->SetSprite(isMiddle ? SplitableSpriteType::Middle : SplitableSpriteType::Bottom);
    look->SetImageType(isMiddle);
}

void PirkToggleSwitch::OnCreated() {
    // Under an inactive parent, the engine's toggle may have been set before this hook runs.
    auto* toggle = Get<Toggle>();
    // Read before SetOn is attached, so taking over the first state raises no IsOnChanged.
    SetIsOn(toggle->IsOn());
    toggle->Changed.Add(this, &PirkToggle::SetOn);
}

}  // namespace vellicor::devtools
