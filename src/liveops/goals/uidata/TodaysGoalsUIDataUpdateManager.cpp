/*
 * Builds the model of the day's goals and keeps it up to date. Loading waits until the segments
 * and the rewards are ready, then attaches the handlers and makes the first model. After that, a
 * sync, a migration or a new date, hour or segment rebuilds the model whole, while a handled event
 * edits the current goals in place. Either way the first part of the items is tried once the goals
 * are reached, and the provider is told last.
 */
#include "liveops/goals/uidata/TodaysGoalsUIDataUpdateManager.h"

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/progress/TodaysGoalsEventHandler.h"
#include "liveops/goals/progress/TodaysGoalsSegmentController.h"
#include "liveops/goals/rewards/TodaysGoalsRewardsFacade.h"
#include "liveops/goals/uidata/TodaysGoalsUIDataAnalytics.h"
#include "liveops/goals/uidata/TodaysGoalsUIDataRewards.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

void TodaysGoalsUIDataUpdateManager::Initialize() {
    _parts.SegmentController->OnInitialized.Add(this, &TodaysGoalsUIDataUpdateManager::LoadData);
    _parts.LevelsProvider->OnInitialized.Add(this, &TodaysGoalsUIDataUpdateManager::LoadData);
    // Covers the case where everything is ready already and neither event will come again.
    LoadData();
}

void TodaysGoalsUIDataUpdateManager::LoadData() {
    using Self = TodaysGoalsUIDataUpdateManager;
    if (!_parts.SegmentController->IsInitialized() || !_parts.RewardsFacade->IsInitialized()) return;
    // An existing model means that the handlers are attached; going on would attach them a second
    // time.
    if (_model) return _parts.UiDataProvider->DataChanged();  // the secret level has arrived after the rewards

    _parts.EventHandler->EventHandled.Add(this, &Self::OnEventHandled);
    _parts.EventHandler->SyncData.Add(this, &Self::FillData);
    _parts.EventHandler->MigrateData.Add(this, &Self::FillData);
    _parts.TimeController->DateChanged.Add(this, &Self::FillData);
    _parts.TimeController->HourChanged.Add(this, &Self::FillData);
    _parts.SegmentController->OnDebugSegmentChanged.Add(this, &Self::FillData);
    _parts.Host.AppStateSender->SecretLevelTicketsCountChanged.AddCall(
        this, [this] { _parts.UiDataProvider->TicketsCountChanged(); });
    // The first model has to exist before the provider is told that loading is done.
    FillData();
    _parts.UiDataProvider->OnInitialized();
}

void TodaysGoalsUIDataUpdateManager::FillData() {
    TodaysGoalsWidgetModel model{{}, _parts.Host.AppStateSender->GetClientGoalsForDebugMenu(), SettingsModel()};
    for (const TodaysGoalsTask& task : _parts.SegmentController->ActualGoals().Tasks) {
        model.Goals.push_back(std::make_shared<TodaysGoalsUiGoalModel>(GoalModel(task)));
    }
    model.IsCompletedGoals = std::ranges::all_of(model.Goals, &TodaysGoalsUiGoalModel::IsComplete);
    // Replaced before the reward is tried, because crediting an item may raise an event that
    // OnEventHandled applies to _model.
    _model = std::make_shared<TodaysGoalsWidgetModel>(std::move(model));
    _rewardsUiManager.TryCollectFirstPartReward();
    _parts.UiDataProvider->DataChanged();
}

TodaysGoalsUiSettingsModel TodaysGoalsUIDataUpdateManager::SettingsModel() const {
    const TodaysGoalsUiSettings& settings = _parts.Host.Settings->UiSettings;
    const std::vector<float>& percents = _parts.SegmentController->ServerSettings().ProgressBarPercents;
    // The server's percents win if there are some; otherwise the host's settings apply.
    return {settings.CanShowWhatsNewPopup, percents.empty() ? settings.ProgressBarSettings.BlockPercents : percents,
            settings.GameBannerSettings, settings.SecretLevelFlareInterval};
}

TodaysGoalsUiGoalModel TodaysGoalsUIDataUpdateManager::GoalModel(const TodaysGoalsTask& task) const {
    const int count = _parts.DataController->TodaysModel().CountOf(task.Id);
    const int target = _parts.SegmentController->TargetOf(task.Id).value_or(0);
    return {.Id = task.Id,
            .Value = std::min(count, target),
            .Goal = target,
            .LocalizationKey = "um_" + task.Id,
            .LocalizationKeyTongue = "um_" + task.Id + "_tongue",
            .LocalizationKeyMeta = "um_" + task.Id + "_meta",
            .IsAlt = task.IsAlt,
            .IsComplete = count >= target};
}

void TodaysGoalsUIDataUpdateManager::OnEventHandled(const std::string& id, int value) {
    // The copy keeps this model alive and the loop valid if a call below leads to FillData
    // replacing _model.
    const auto model = _model;
    for (const auto& goal : model->Goals) {
        // Skipping completed goals keeps their completion from being reported again.
        if (goal->Id != id || goal->IsComplete) continue;
        // The value is the goal's new total, not a step: 12 for a goal of 10 is stored as 10.
        goal->Value = std::min(goal->Goal, value);
        goal->IsComplete = value >= goal->Goal;
        goal->IsNeedAnimation = true;
        if (goal->IsComplete) _analyticsManager.SendTaskCompleteEvent(*goal);
    }
    const bool wereCompleted = model->IsCompletedGoals;
    // Updated before the reward is tried, so an event raised by the credit finds the goals
    // completed already and doesn't report them all a second time.
    model->IsCompletedGoals = std::ranges::all_of(model->Goals, &TodaysGoalsUiGoalModel::IsComplete);
    model->IsNeedAnimation = std::ranges::any_of(model->Goals, &TodaysGoalsUiGoalModel::IsNeedAnimation);
    if (model->IsCompletedGoals) {
        _rewardsUiManager.TryCollectFirstPartReward();
        if (!wereCompleted) _analyticsManager.SendAllTaskCompleteEvent();
    }
    _parts.UiDataProvider->DataChanged();
}

}  // namespace vellicor::goals
