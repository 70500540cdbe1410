#pragma once

#include <memory>
#include <vector>

#include "engine/Routine.h"
#include "liveops/events/preparation/screen/EventPreparationScreenHelper.h"
#include "liveops/events/preparation/screen/EventPreparationScreenView.h"

namespace vellicor::preparation {

// Shows the progress that the player has made since the screen last showed any. The row scrolls to the step and fills
// it, with the wallet's currency if there is one. For each step that is complete, its gift bursts in the scene and the
// items change; a balance may ask for one gift for all of them. The controls are locked meanwhile.
//
// The progress is saved as shown before the gifts fly, so an animation that is cut short is not repeated.
class EventPreparationScreenAnimation {
public:
    EventPreparationScreenAnimation(EventPreparationScreenView& view, EventPreparationScreenSettings settings,
                                    bool isCompletedState);
    ~EventPreparationScreenAnimation() { Stop(); }

    void OnShow();                 // puts the row and the wallet back to what the player saw last
    void Play(Action onFinished);  // the callback is dropped if the animation is stopped
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

private:
    enum class Kind { Completed, NoNewItems, NewItems };
    using Helper = EventPreparationScreenHelper;

    Routine Run(Action onFinished);
    Routine ShowProgress();
    Routine ShowProgressInStep();
    Routine ShowNewSteps();
    Routine Award(ItemChanges changes, RewardInfo lastStep, bool movesRowMeanwhile);

    WaitAwaiter Playing(Tween::Pointer tween);
    Tween::Pointer Spend(Action onArrived);
    Tween::Pointer CountStepUp(int progress);
    Tween::Pointer FlyGift();
    void MoveRowPast(const RewardInfo& step);
    void MarkProgressShown() const;
    void PlaySound(const char* id) const;
    EventPreparationStepItem* CurrentItem() const { return _view->LevelsPanel().GetItem(_row.Index); }

    const Ref<EventPreparationScreenView> _view;
    const EventPreparationScreenSettings _settings;
    PreparationEvent& _event;
    const SegmentBalance _balance;  // a copy, since the event may read a new one meanwhile
    const Helper _progress;
    const std::vector<RewardInfo> _newSteps;
    const int _shown;       // the progress that the player saw last
    const uint32_t _spent;  // the currency whose effect the player has not seen
    const Kind _kind;
    LevelsPanelData _row;

    bool _isPlaying = false;
    RoutineHandle _routine;
    Tween::Pointer _tween;
    Ref<EventPreparationGiftBoxAnimation> _flyingGift;
};

}  // namespace vellicor::preparation
