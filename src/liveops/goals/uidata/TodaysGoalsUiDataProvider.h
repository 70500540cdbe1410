#pragma once

#include "liveops/goals/TodaysGoalsParts.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetModel.h"

namespace vellicor::goals {

class TodaysGoalsUIDataAnalytics;
class TodaysGoalsUIDataRewards;
class TodaysGoalsUIDataUpdateManager;

// Everything that the goals' screens show, and what their buttons do. Screens find it in the TodaysGoalsContext.
class TodaysGoalsUiDataProvider : public Object {
public:
    explicit TodaysGoalsUiDataProvider(const TodaysGoalsParts& parts);
    void Initialize();

    Event<> OnInitialized;
    Event<> DataChanged;  // after every counted event, whether a goal has moved or not
    Event<> TicketsCountChanged;
    Event<TodaysGoalsWidgetState, bool /*needShowAnimation*/> WidgetStateChanged;

    // There is no model until a balance and some reward have been read.
    bool IsInitialized() const { return Data() != nullptr; }
    std::shared_ptr<TodaysGoalsWidgetModel> Data() const;

    // ---- The widget's state ----

    bool IsSilentMode() const;
    bool IsWidgetAvailable() const;  // whether there are goals for this player at this hour
    TodaysGoalsWidgetState CalculateWidgetState() const;
    // For a widget that is about to show the state: this stores it, reports the goals as shown, and may open the popup
    // that introduces them.
    TodaysGoalsWidgetState UpdateWidgetState(bool needShowAnimation);
    TodaysGoalsWidgetState State() const { return _state; }
    int EndTimeForGoals() const;  // hours after today's midnight

    // ---- The secret level and the reward ----

    bool IsTodayLevelStarted() const;
    float GetProgressForToday() const;
    int GetCompletedLevelForToday() const;
    int SecretLevelsPerDayCount() const { return _parts.Host.AppStateSender->SecretLevelsPerDayCount(); }
    int GetTicketsCount() const { return _parts.Host.AppStateSender->GetSecretLevelTicketsCount(); }
    void OnPlayClick();
    void OnWindowRewardRequest();
    void RequestClickSound() { _parts.Host.AppStateSender->RequestClickSound(); }

    // Counts an event as if the game had reported it.
    void OnAppStateSenderEventHandled(const std::string& id, int value) {
        _parts.Host.AppStateSender->OnEventHandled(id, value);
    }

    const Ref<presentation::LocalizationControllerBase>& LocalizationController() const {
        return _parts.Host.LocalizationController;
    }
    TodaysGoalsSegmentController& SegmentController() const { return *_parts.SegmentController; }
    TodaysGoalsTimeController& TimeController() const { return *_parts.TimeController; }
    TodaysGoalsDataController& DataController() const { return *_parts.DataController; }
    TodaysGoalsWidgetDataController& WidgetDataController() const { return *_parts.WidgetDataController; }
    const TodaysGoalsUiSettings& UiSettings() const { return _parts.Host.Settings->UiSettings; }

private:
    void TryShowWhatsNewPopup();

    const TodaysGoalsParts& _parts;
    std::shared_ptr<TodaysGoalsUIDataRewards> _rewardsUiManager;
    std::shared_ptr<TodaysGoalsUIDataAnalytics> _analyticsManager;
    std::shared_ptr<TodaysGoalsUIDataUpdateManager> _dataUpdateManager;
    TodaysGoalsWidgetState _state = TodaysGoalsWidgetState::Hidden;
};

}  // namespace vellicor::goals
