#pragma once

#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "presentation/themes/IColorSource.h"
#include "presentation/themes/ThemedLists.h"

namespace vellicor::ui {

// A button whose graphics take the colours of an event or tournament, with a list of keys for each state. It keeps its
// template's looks until it is given a source.
class ThemedStatesButton : public Button, public presentation::IColorSourceUser {
public:
    struct StateData {
        static void Describe(auto& fields) {
            fields.template Class<StateData>();
            fields("state", &StateData::State);
            fields("alpha", &StateData::Alpha);
            fields("elements", &StateData::StateElements);
        }
        SelectionState State = SelectionState::Normal;
        float Alpha = 1;  // for the elements that don't use their colour's own
        std::vector<presentation::ThemedColorData> StateElements;
    };

    static void Describe(auto& fields) {
        fields.template Class<ThemedStatesButton, Button>();
        fields("changeStateWithAnimation", &ThemedStatesButton::ChangeStateWithAnimation);
        fields("animationDuration", &ThemedStatesButton::AnimationDuration);
        fields("states", &ThemedStatesButton::States);
        fields("keepsTint", &ThemedStatesButton::KeepsTint);
        fields("ignoresInstant", &ThemedStatesButton::IgnoresInstant);
        fields("stopsAtMissingKey", &ThemedStatesButton::StopsAtMissingKey);
    }

    bool ChangeStateWithAnimation = false;
    float AnimationDuration = 0.3f;
    std::vector<StateData> States;   // a state without an entry looks normal
    bool KeepsTint = false;          // the standard button's tint is shown as well
    bool IgnoresInstant = false;     // ChangeStateWithAnimation alone decides
    bool StopsAtMissingKey = false;  // the elements after it keep their colours too

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override;

    void OnDisabled() override;

protected:
    void OnTransition(SelectionState state, bool instant) override;

private:
    const StateData* DataOf(SelectionState state) const;
    void Apply(const StateData& data, bool animated);

    std::shared_ptr<const presentation::IColorSource> _source;
    std::optional<SelectionState> _shown;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::ui
