#pragma once

#include "liveops/goals/ui/TodaysGoalBehaviour.h"
#include "liveops/goals/ui/TodaysGoalsProgressBar.h"

namespace vellicor::goals {

// The day's goals above their progress bar.
class TodaysGoalsWidgetGoals : public TodaysGoalsSection {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWidgetGoals, TodaysGoalsSection>();
        fields("goals", &TodaysGoalsWidgetGoals::_goalsObjects);
        fields("progressBar", &TodaysGoalsWidgetGoals::_progressBar);
    }

    void Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, TodaysGoalsWidgetPlacement widgetPlacement);
    void Subscribe() { _progressBar->Subscribe(); }
    void Unsubscribe() { _progressBar->Unsubscribe(); }

    // Shows everything as the player has last seen it, and returns the paused animation that leads to the present. It
    // replaces the one before. The callback runs at its end, but only if all goals are reached.
    Sequence::Pointer CreateGoalsAnimation(Action onCompleteAnimation = {});
    void OnHide() { SafeKill(std::exchange(_goalsAnimation, nullptr)); }

    void OnResized() override { FitGoalNames(); }

private:
    void FitGoalNames();

    std::vector<Ref<TodaysGoalBehaviour>> _goalsObjects;
    Ref<TodaysGoalsProgressBar> _progressBar;

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;
    Sequence::Pointer _goalsAnimation;
    RoutineHandle _textSizePass;
};

}  // namespace vellicor::goals
