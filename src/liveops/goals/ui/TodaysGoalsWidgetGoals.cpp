/*
 * Builds one paused sequence that takes the rows and the progress bar from what was last shown to
 * the present. The rows run together, the bar follows the longest of them, and the gift pulses
 * last if all goals are done. Initialize has to come first, since rows, bar and data are reached
 * through what it sets.
 */
#include "liveops/goals/ui/TodaysGoalsWidgetGoals.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/threading/RoutineManager.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"

namespace vellicor::goals {

void TodaysGoalsWidgetGoals::Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider,
                                        TodaysGoalsWidgetPlacement widgetPlacement) {
    _uiDataProvider = std::move(uiDataProvider);
    for (const Ref<TodaysGoalBehaviour>& row : _goalsObjects) row->Initialize(widgetPlacement);
    _progressBar->Initialize(&_uiDataProvider->WidgetDataController());
}

Sequence::Pointer TodaysGoalsWidgetGoals::CreateGoalsAnimation(Action onCompleteAnimation) {
    const auto data = _uiDataProvider->Data();
    OnHide();
    _goalsAnimation = Sequence::Make()->SetLink(this)->Pause();
    for (size_t i = 0; i < _goalsObjects.size(); ++i) {
        const bool isUsed = i < data->Goals.size();
        // Goals beyond the number of rows get no row, though they are still passed to the progress
        // bar.
        _goalsObjects[i]->GetNode()->SetActive(isUsed);
        if (isUsed) _goalsAnimation->Insert(0, _goalsObjects[i]->ShowGoal(data->Goals[i]));
    }
    _progressBar->ConfigureSeparators(data->UiSettings.ProgressBarPercents);
    _goalsAnimation->Append(_progressBar->CreateFullProgressBarAnimation(data->Goals));
    if (data->IsCompletedGoals)
        _goalsAnimation->Append(_progressBar->CreateGiftBoxAnimation())->OnComplete(std::move(onCompleteAnimation));
    FitGoalNames();
    return _goalsAnimation;
}

// All names take the size of the longest. They are measured at the frame's end, when the host has set the width.
void TodaysGoalsWidgetGoals::FitGoalNames() {
    constexpr float NameFadeDuration = 0.1f;
    const auto fit = [this] {
        // Rows that could take 24, 20 and 28 all get 20.
        float smallest = std::numeric_limits<float>::max();
        for (const Ref<TodaysGoalBehaviour>& row : _goalsObjects)
            smallest = std::min(smallest, row->ResizeGoalNameFont());
        for (const Ref<TodaysGoalBehaviour>& row : _goalsObjects) {
            row->GoalName().SetFontSize(smallest);
            Tween::FadeTo(&row->GoalName(), 1, NameFadeDuration);
        }
    };
    _textSizePass.Stop();
    // The pass runs on the shared manager, not on this component, so WhileAlive keeps it from
    // touching a destroyed one. With the earlier pass stopped, several calls in one frame lead to
    // a single measurement.
    _textSizePass = DelayFrames(RoutineManager::Instance(), WhileAlive(this, fit), 1);
}

}  // namespace vellicor::goals
