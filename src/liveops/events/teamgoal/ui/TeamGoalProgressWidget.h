#pragma once

#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "ui/controls/FillBar.h"

namespace vellicor::teamgoal {

// The team's way through its stage: a bar, the jewels found of those needed, and the stage's number. It serves both the
// event's screen and the card on the win screen.
class TeamGoalProgressWidget : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalProgressWidget;
        fields.template Class<Self, Component>();
        fields("bar", &Self::_progressBar);
        fields("text", &Self::_text);
        fields("stages", &Self::_textStages);
        fields("delay", &Self::_delay);
        fields("duration", &Self::_duration);
        fields("ease", &Self::_ease);
    }

    void Configure(TeamGoalEvent& event);
    // Counts the jewel that was just found, as it reaches the animal. A stage that it has filled stays in view.
    void ConfigureAnimated(TeamGoalEvent& event, bool stageCompleted);
    void StopAnimation() { SafeKill(_sequence, true); }

private:
    struct State {
        uint32_t Stage = 0;
        int Found = 0, Target = 0;
        std::string Text, StageText;
    };
    static State StateOf(TeamGoalEvent& event, bool ofCompletedStage);
    void Show(const State& state);

    Ref<ui::FillBar> _progressBar;
    Ref<Text> _text, _textStages;
    float _delay = 1.9f, _duration = 0.3f;
    Ease _ease = Ease::Linear;
    Sequence::Pointer _sequence;
    uint32_t _shownStage = 0;
};

// The content of the progress card on the win screen.
class TeamGoalProgressWidgetContent : public events::EventCardContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalProgressWidgetContent, events::EventCardContent>();
        fields("progress", &TeamGoalProgressWidgetContent::_progress);
    }

    void OnSubscribe() override;

private:
    void UpdateState(events::KitEvent& event) override;
    ui::cards::UnlockStyle GetUnlockStyle() const override;

    Ref<TeamGoalProgressWidget> _progress;
    Ref<TeamGoalEvent> _shownEvent;
};

}  // namespace vellicor::teamgoal
