/*
 * Turns the event's progress into a snapshot of stage, counts and texts, and shows it at once or
 * after an animation. Both ways build the snapshot in StateOf and end in Show, which also records
 * the stage on view. The animated way compares that record with the new stage to tell whether the
 * bar must first leave a full one. The win screen's card remembers its event and configures the
 * same widget again whenever it is subscribed.
 */
#include "liveops/events/teamgoal/ui/TeamGoalProgressWidget.h"

#include "ui/controls/Curves.h"

namespace vellicor::teamgoal {

auto TeamGoalProgressWidget::StateOf(TeamGoalEvent& event, bool ofCompletedStage) -> State {
    const TeamGoalEventProgressController& progress = event.Progress();
    const bool isFull = ofCompletedStage || progress.IsComplete();
    // A full stage is the one before the current index. With 5 stages all done, the index 5 gives
    // stage 4, the last; a stage just filled while the index moved from 1 to 2 gives stage 1. The
    // subtraction is unsigned, so a full stage needs an index of at least 1.
    const uint32_t stage = std::min(progress.StageIndex(), SequenceStageCount) - isFull;
    const uint32_t target = progress.Sequence() ? progress.Sequence()->Stages[stage] : 0;
    // A full stage shows its target as found, whatever the event's counter says by then.
    const uint32_t found = isFull ? target : event.Data().JewelsFound;
    return {stage, static_cast<int>(found), static_cast<int>(target), event.GetWidgetProgressText(found, target),
            event.GetProgressWidgetStagesTranslation(stage, SequenceStageCount)};
}

void TeamGoalProgressWidget::Show(const State& state) {
    _shownStage = state.Stage;
    _progressBar->Configure(state.Found, state.Target);
    _text->SetText(state.Text);
    _textStages->SetText(state.StageText);
}

void TeamGoalProgressWidget::Configure(TeamGoalEvent& event) {
    StopAnimation();
    Show(StateOf(event, false));
}

void TeamGoalProgressWidget::ConfigureAnimated(TeamGoalEvent& event, bool stageCompleted) {
    // The old sequence is stopped first, because the assignment below replaces the only handle
    // this widget has on it.
    StopAnimation();
    const State state = StateOf(event, stageCompleted);
    const auto leaveFullStage = [this, state] {
        // Runs after the delay, so a filled stage stays on view until then. If the bar stands full
        // on stage 0 and the first jewel of stage 1 arrives with a target of 20, the bar jumps to
        // 0 of 20 and then fills to 1 of 20.
        if (state.Stage != _shownStage) _progressBar->Configure(state.Found - 1, state.Target);
    };
    const float fraction = _progressBar->FractionOf(state.Found, state.Target);
    _sequence = Sequence::Make()
                    ->AppendInterval(_delay)
                    ->AppendCallback(this, leaveFullStage)
                    ->Append(_progressBar->FillTo(fraction, _duration)->SetEase(_ease))
                    ->OnComplete(this, [this, state] { Show(state); })
                    ->SetLink(this);
}

// ---- The card ----

void TeamGoalProgressWidgetContent::UpdateState(events::KitEvent& event) {
    _shownEvent = &event.As<TeamGoalEvent>();
    _progress->Configure(*_shownEvent);
}

// The team goes on digging while a popup covers the card.
void TeamGoalProgressWidgetContent::OnSubscribe() {
    // Nothing is shown before the first UpdateState, and a terminated event is no longer asked for
    // its progress.
    if (_shownEvent && !_shownEvent->IsTerminated()) _progress->Configure(*_shownEvent);
}

ui::cards::UnlockStyle TeamGoalProgressWidgetContent::GetUnlockStyle() const {
    return {.Height = ui::cards::UnlockStyle::HeightMove::WithDip, .Default = ui::Curves::LateDefault};
}

}  // namespace vellicor::teamgoal
