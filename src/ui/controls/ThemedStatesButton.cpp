/*
 * Recolours a list of graphics whenever the button's state changes, with colours looked up by key
 * in the source. The state last shown is remembered, so a repeated transition does nothing. A new
 * source forgets it and paints afresh.
 */
#include "ui/controls/ThemedStatesButton.h"

namespace vellicor::ui {

void ThemedStatesButton::SetColorSource(std::shared_ptr<const presentation::IColorSource> source) {
    _source = std::move(source);
    if (!KeepsTint && Tints()) {
        // The tint goes back to white before tinting is switched off; otherwise the last tint
        // would stay on the graphic.
        if (Graphic* target = Target()) target->FadeColor(White, 0);
        SetTints(false);
    }
    // Without this, OnTransition would take the state as already shown and skip the new source's
    // colours.
    _shown.reset();
    OnTransition(IsInteractable() ? SelectionState::Normal : SelectionState::Disabled, true);
}

void ThemedStatesButton::OnDisabled() {
    SafeKill(_sequence, true);
    Button::OnDisabled();
}

void ThemedStatesButton::OnTransition(SelectionState state, bool instant) {
    // Stands before the early return, so that the tint follows the state even without a source.
    if (KeepsTint) Button::OnTransition(state, instant);
    if (!_source || _shown == state) return;
    _shown = state;
    // The old sequence has to end first, or it would go on writing over the new state's colours.
    SafeKill(_sequence, true);
    const StateData* data = DataOf(state);
    if (!data) data = DataOf(SelectionState::Normal);
    if (data) Apply(*data, ChangeStateWithAnimation && (!instant || IgnoresInstant));
}

const ThemedStatesButton::StateData* ThemedStatesButton::DataOf(SelectionState state) const {
    auto found = std::ranges::find(States, state, &StateData::State);
    return found == States.end() ? nullptr : &*found;
}

void ThemedStatesButton::Apply(const StateData& data, bool animated) {
    // Null when not animated; the loop below touches the sequence only in the animated case.
    _sequence = animated ? Sequence::Make()->SetLink(this) : nullptr;
    for (const presentation::ThemedColorData& element : data.StateElements) {
        std::optional<Color> color = element.Graphic ? _source->FindColor(element.Key) : std::nullopt;
        if (!color && StopsAtMissingKey) return;
        if (!color) continue;
        if (!element.UseAlpha) color->a = data.Alpha;
        if (animated) {
            _sequence->Join(Tween::ColorTo(element.Graphic, *color, AnimationDuration));
        } else {
            element.Graphic->SetColor(*color);
        }
    }
}

}  // namespace vellicor::ui
