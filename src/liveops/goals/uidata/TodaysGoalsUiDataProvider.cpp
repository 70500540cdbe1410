/*
 * Answers the goals' screens: it works out which state the widget is in and passes other requests
 * on to the managers that it owns or to the shared parts. The constructor only wires the managers
 * together, and the model is asked for through the update manager after Initialize.
 * CalculateWidgetState changes nothing, while UpdateWidgetState stores its result, reports it and
 * tells the listeners.
 */
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

#include "liveops/goals/TodaysGoalsParametersProvider.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsProvider.h"
#include "liveops/goals/uidata/TodaysGoalsUIDataAnalytics.h"
#include "liveops/goals/uidata/TodaysGoalsUIDataRewards.h"
#include "liveops/goals/uidata/TodaysGoalsUIDataUpdateManager.h"

namespace vellicor::goals {

// Members are initialised in the order of their declaration, which puts the rewards and analytics
// managers before the update manager. Keep that order in the header, since the last one takes
// references to the other two.
TodaysGoalsUiDataProvider::TodaysGoalsUiDataProvider(const TodaysGoalsParts& parts)
    : _parts(parts),
      _rewardsUiManager(std::make_shared<TodaysGoalsUIDataRewards>(parts)),
      _analyticsManager(std::make_shared<TodaysGoalsUIDataAnalytics>(parts)),
      _dataUpdateManager(
          std::make_shared<TodaysGoalsUIDataUpdateManager>(parts, *_analyticsManager, *_rewardsUiManager)) {}

void TodaysGoalsUiDataProvider::Initialize() {
    _dataUpdateManager->Initialize();
}

std::shared_ptr<TodaysGoalsWidgetModel> TodaysGoalsUiDataProvider::Data() const {
    return _dataUpdateManager->Model();
}

bool TodaysGoalsUiDataProvider::IsSilentMode() const {
    return _parts.ParametersProvider->IsSilentMode;
}

bool TodaysGoalsUiDataProvider::IsWidgetAvailable() const {
    // Settings and goals are read only once the segment is initialised, and a day without tasks
    // counts as unavailable.
    if (!SegmentController().IsInitialized() || SegmentController().ActualGoals().Tasks.empty()) return false;
    const TodaysGoalsServerSettings& settings = SegmentController().ServerSettings();
    const DateTime now = TimeController().Now();
    // The day limit is strict: with MinDays at 2, a result of exactly 2 is not enough. The start
    // hour belongs to the window and the end hour does not, so 8 to 22 lasts until 21:59.
    return (now - DataController().ModuleInstallDate()).TotalDays() > settings.MinDays &&
           now.Hour() >= settings.StartTime && now.Hour() < settings.EndTime() &&
           _parts.Host.AppStateSender->LevelsComplete() >= settings.MinLevels;
}

// Items, where the host can give them, take the place of the secret level.
TodaysGoalsWidgetState TodaysGoalsUiDataProvider::CalculateWidgetState() const {
    using enum TodaysGoalsWidgetState;
    // IsInitialized also guards the use of Data() further down, which is null until there is a
    // model.
    if (!IsInitialized() || IsSilentMode() || !IsWidgetAvailable()) return Hidden;
    const TodaysGoalsLevelsProvider& levels = *_parts.LevelsProvider;
    const TodaysGoalsRewardsProvider& rewards = *_parts.RewardsProvider;
    // Tested before the goals, so a day that is done stays Completed whatever the model says.
    if (levels.IsActualLevelCompleted() || rewards.WasRewardCollectedToday()) return Completed;
    if (!Data()->IsCompletedGoals) return Goals;
    if (rewards.IsActualRewardValid()) return Rewards;
    // Goals that are complete but have neither a valid reward nor a ready level to lead to stay on
    // show.
    return levels.IsInitialized() ? SecretLevel : Goals;
}

TodaysGoalsWidgetState TodaysGoalsUiDataProvider::UpdateWidgetState(bool needShowAnimation) {
    // Stored before anything is sent, so a listener that asks State() gets the new value. The
    // event goes out even if the state is unchanged or Hidden.
    _state = CalculateWidgetState();
    if (_state != TodaysGoalsWidgetState::Hidden) {
        _analyticsManager->SendAnalyticsOnShowEvents();
        TryShowWhatsNewPopup();
    }
    WidgetStateChanged(_state, needShowAnimation);
    return _state;
}

void TodaysGoalsUiDataProvider::TryShowWhatsNewPopup() {
    // The setting is tested first, so a popup that is switched off does not use up its one
    // showing. The exchange then marks it as shown and tells whether it already was.
    if (!UiSettings().CanShowWhatsNewPopup || std::exchange(DataController().Data().WasWhatsNewPopupShown, true))
        return;
    DataController().SaveData();
    TodaysGoalsAnalytics::SendScreen(TodaysGoalsAnalytics::WhatsNewScreenId,
                                     _parts.Host.RewardsAdapter->GetCurrentScreenId());
    _parts.Host.AppStateSender->RequestWhatsNewPopup();
}

// Hours from the server that make no sense must not take a date out of its range.
int TodaysGoalsUiDataProvider::EndTimeForGoals() const {
    // An end of 30 stays 30, 100 becomes 48 and -5 becomes 0.
    return std::clamp(SegmentController().ServerSettings().EndTime(), 0, 48);
}

bool TodaysGoalsUiDataProvider::IsTodayLevelStarted() const {
    return _parts.LevelsProvider->IsTodayLevelStarted();
}

float TodaysGoalsUiDataProvider::GetProgressForToday() const {
    return _parts.LevelsProvider->GetActualLevelProgress();
}

int TodaysGoalsUiDataProvider::GetCompletedLevelForToday() const {
    return _parts.Host.AppStateSender->CompletedSecretLevelsCountForToday(GetProgressForToday());
}

void TodaysGoalsUiDataProvider::OnPlayClick() {
    _rewardsUiManager->OnPlayClick();
}

void TodaysGoalsUiDataProvider::OnWindowRewardRequest() {
    _rewardsUiManager->OnWindowRewardRequest();
}

}  // namespace vellicor::goals
