/*
 * Turns pointer, selection and canvas group events into one state and shows it as a tint. The
 * handlers update their flags and call Refresh, which asks StateNow and passes a change on to
 * OnTransition. Changes of interactability reach Refresh only while the control is active, and
 * OnEnabled catches up on them.
 */
#include "engine/ui/Selectable.h"

#include "engine/Application.h"
#include "engine/input/Input.h"

namespace vellicor::engine {

const Color& SelectionColors::Of(SelectionState state) const {
    switch (state) {
        case SelectionState::Highlighted:
            return Highlighted;
        case SelectionState::Pressed:
            return Pressed;
        case SelectionState::Selected:
            return Selected;
        case SelectionState::Disabled:
            return Disabled;
        default:
            return Normal;
    }
}

void Selectable::SetColors(const SelectionColors& colors) {
    _colors = colors;
    if (IsActive()) OnTransition(_state, true);
}

Graphic* Selectable::Target() const {
    return _target ? _target.Get() : Get<Graphic>();
}

void Selectable::SetInteractable(bool interactable) {
    if (interactable == _interactable) return;
    _interactable = interactable;
    if (IsActive()) Refresh();
}

bool Selectable::IsInteractable() const {
    return _interactable && CanvasGroup::IsInteractable(GetNode());
}

SelectionState Selectable::StateNow() const {
    // The order sets the priority: a held control that is also selected shows Pressed, then
    // Selected once released, even with the pointer still inside.
    if (!IsInteractable()) return SelectionState::Disabled;
    if (IsPressed()) return SelectionState::Pressed;
    if (_isSelected) return SelectionState::Selected;
    return _isInside ? SelectionState::Highlighted : SelectionState::Normal;
}

void Selectable::Refresh(bool instant) {
    SelectionState state = StateNow();
    // An instant refresh passes even with the same state, because OnDisabled whitens the graphic
    // but leaves _state as it was.
    if (state == _state && !instant) return;
    // Stored before the deselection below, so a nested Refresh from OnDeselected finds no change
    // and stops.
    _state = state;
    // A disabled control that stayed selected would come back without its normal looks.
    if (state == SelectionState::Disabled && _isSelected) App().GetInput().Select(nullptr);
    OnTransition(state, instant);
}

void Selectable::OnTransition(SelectionState state, bool instant) {
    Graphic* target = Target();
    if (!_tints || !target) return;
    Color color = _colors.Of(state);
    float multiplier = _colors.Multiplier;
    // The multiplier leaves alpha alone: 0.5 turns the default Pressed tint into 0.4, 0.4, 0.4, 1.
    target->FadeColor({color.r * multiplier, color.g * multiplier, color.b * multiplier, color.a},
                      instant ? 0 : _colors.FadeDuration);
}

void Selectable::OnPointerDown(PointerEvent& event) {
    if (event.Button != PointerButton::Primary) return;
    _isPressed = true;
    if (IsInteractable()) App().GetInput().Select(GetNode());
    Refresh();
}

void Selectable::OnPointerUp(PointerEvent& event) {
    if (event.Button != PointerButton::Primary) return;
    _isPressed = false;
    Refresh();
}

void Selectable::OnPointerEnter(PointerEvent&) {
    _isInside = true;
    Refresh();
}

void Selectable::OnPointerExit(PointerEvent&) {
    // _isPressed stays set, so coming back with the button still held shows Pressed again.
    _isInside = false;
    Refresh();
}

void Selectable::OnSelected() {
    _isSelected = true;
    Refresh();
}

void Selectable::OnDeselected() {
    _isSelected = false;
    Refresh();
}

void Selectable::OnCanvasGroupChanged() {
    if (IsActive()) Refresh();
}

void Selectable::OnEnabled() {
    _isSelected = App().GetInput().Selected() == GetNode();
    Refresh(true);
}

void Selectable::OnDisabled() {
    _isInside = _isPressed = _isSelected = false;
    Graphic* target = Target();
    if (_tints && target) target->FadeColor(White, 0);
}

}  // namespace vellicor::engine
