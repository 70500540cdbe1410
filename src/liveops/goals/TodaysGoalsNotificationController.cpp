/*
 * Decides from the screens' data, the two providers and the clock whether a reminder is due, what
 * it says and when it shows. The result is an empty list or a single notification.
 */
#include "liveops/goals/TodaysGoalsNotificationController.h"

#include "liveops/goals/TodaysGoalsParts.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsProvider.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::goals {

std::vector<TodaysGoalsNotification> TodaysGoalsNotificationController::GetNotifications() const {
    const TodaysGoalsUiDataProvider& uiData = *_parts.UiDataProvider;
    if (!uiData.IsInitialized() || uiData.IsSilentMode() || !IsNotificationAllowed() || !uiData.IsWidgetAvailable()) {
        return {};
    }
    const bool areGoalsDone = uiData.Data()->IsCompletedGoals;
    // Once the rewards provider is initialised, reached goals or a collected reward end the
    // reminders. The secret level's text is therefore used just while that provider is not
    // initialised and the levels provider is.
    if (_parts.RewardsProvider->IsInitialized()) {
        if (areGoalsDone || _parts.RewardsProvider->WasRewardCollectedToday()) return {};
    } else if (!_parts.LevelsProvider->IsInitialized() || _parts.LevelsProvider->IsActualLevelCompleted()) {
        return {};
    }
    return {areGoalsDone ? Notification("um_tg_push_level_title", "um_tg_push_level_body")
                         : Notification("um_tg_push_goals_title", "um_tg_push_goals_body")};
}

bool TodaysGoalsNotificationController::IsNotificationAllowed() const {
    return _parts.TimeController->Now().Hour() < 21;
}

DateTime TodaysGoalsNotificationController::GetNotificationTime() const {
    const DateTime now = _parts.TimeController->Now();
    // At 8:30 this gives 11:00 today, and at 10:15 it gives 11:15. As nothing is sent from 21:00
    // on, the latest result is just before 22:00 on the same day.
    return now.Hour() > 9 ? now.AddHours(1) : now.Date().AddHours(11);
}

TodaysGoalsNotification TodaysGoalsNotificationController::Notification(const char* titleKey,
                                                                        const char* bodyKey) const {
    const presentation::ILocalizationController& texts = *_parts.Host.LocalizationController;
    return {1, texts.GetValueByKey(titleKey), texts.GetValueByKey(bodyKey), GetNotificationTime()};
}

}  // namespace vellicor::goals
