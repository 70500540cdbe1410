#pragma once

#include "engine/Event.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Graphic.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::engine {

enum class SelectionState { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 };

// How a control tints its graphic in each state.
struct SelectionColors {
    static void Describe(auto& fields) {
        fields.template Class<SelectionColors>();
        fields("normal", &SelectionColors::Normal);
        fields("highlighted", &SelectionColors::Highlighted);
        fields("pressed", &SelectionColors::Pressed);
        fields("selected", &SelectionColors::Selected);
        fields("disabled", &SelectionColors::Disabled);
        fields("multiplier", &SelectionColors::Multiplier);
        fields("fadeDuration", &SelectionColors::FadeDuration);
    }

    Color Normal{1, 1, 1, 1};
    Color Highlighted{1, 1, 1, 1};
    Color Pressed{0.8f, 0.8f, 0.8f, 1};
    Color Selected{1, 1, 1, 1};
    Color Disabled{0.8f, 0.8f, 0.8f, 0.5f};
    float Multiplier = 1;
    float FadeDuration = 0.1f;

    const Color& Of(SelectionState state) const;
};

// The base class of controls. It tracks whether the control reacts and which state it should show. A derived class
// overrides `OnTransition` to show the states in its own way.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectionHandler,
                   public ICanvasGroupListener {
public:
    static void Describe(auto& fields) {
        fields.template Class<Selectable, Component>();
        fields("interactable", &Selectable::_interactable);
        fields("tints", &Selectable::_tints);
        fields("target", &Selectable::_target);
        fields("colors", &Selectable::_colors);
    }

    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    bool IsInteractable() const;  // returns false if a group above forbids it too
    bool IsPressed() const { return _isPressed && _isInside; }
    SelectionState State() const { return _state; }

    Graphic* Target() const;  // the tinted graphic; by default the one on this node
    void SetTarget(Graphic* target) { _target = target; }
    bool Tints() const { return _tints; }
    void SetTints(bool tints) { _tints = tints; }
    const SelectionColors& Colors() const { return _colors; }
    void SetColors(const SelectionColors& colors);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelected() override;
    void OnDeselected() override;
    void OnCanvasGroupChanged() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // This is called at every change of state, and with `instant` set when the control appears.
    virtual void OnTransition(SelectionState state, bool instant);

private:
    SelectionState StateNow() const;
    void Refresh(bool instant = false);

    bool _interactable = true;
    bool _tints = true;
    Ref<Graphic> _target;
    SelectionColors _colors;

    SelectionState _state = SelectionState::Normal;
    bool _isInside = false, _isPressed = false, _isSelected = false;
};

}  // namespace vellicor::engine
