#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"

namespace vellicor::devtools {

// A state that a button flips. Without a button in the template, it takes the one on its own node.
class PirkToggle : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkToggle, Component>();
        fields("button", &PirkToggle::_button);
        fields("on", &PirkToggle::_isOn);
    }

    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);                             // raises IsOnChanged if the state changes
    virtual void SetIsOn(bool isOn) { _isOn = isOn; }  // only stores and shows the state
    virtual void SetInteractable(bool interactable);

    Event<PirkToggle*, bool> IsOnChanged;

    void OnCreated() override;

private:
    Ref<Button> _button;
    bool _isOn = false;
};

class PirkToggleColor : public PirkToggle {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkToggleColor, PirkToggle>();
        fields("mark", &PirkToggleColor::_mark);
        fields("onColor", &PirkToggleColor::_onColor);
        fields("offColor", &PirkToggleColor::_offColor);
    }

    void SetIsOn(bool isOn) override;

private:
    Ref<Graphic> _mark;
    Color _onColor, _offColor;
};

class PirkToggleObject : public PirkToggle {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkToggleObject, PirkToggle>();
        fields("mark", &PirkToggleObject::_mark);
    }

    void SetIsOn(bool isOn) override;

private:
    Ref<Node> _mark;
};

// A row with a title and a sliding knob. It shows the engine's Toggle on its node, which also takes the clicks.
class PirkToggleSwitch : public PirkToggle {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkToggleSwitch, PirkToggle>();
        fields("title", &PirkToggleSwitch::_title);
        fields("background", &PirkToggleSwitch::_background);
        fields("knob", &PirkToggleSwitch::_knob);
        fields("knobOffset", &PirkToggleSwitch::_knobOffset);
        fields("onColor", &PirkToggleSwitch::_onColor);
        fields("offColor", &PirkToggleSwitch::_offColor);
    }

    const std::string& Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    void SetIsOn(bool isOn) override;
    void SetInteractable(bool interactable) override;

    // These are for a switch that shows and hides the rows below it.
    void SetSingleOrTopUI(bool isSingle);
    void SetMiddleOrBottomUI(bool isMiddle);

    void OnCreated() override;

private:
    Ref<Text> _title;
    Ref<Graphic> _background;
    Ref<Rectangle> _knob;
    float _knobOffset = 0;
    Color _onColor, _offColor;
    std::optional<Color> _titleColor;  // from before the switch was first disabled
};

}  // namespace vellicor::devtools
