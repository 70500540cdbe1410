#pragma once

#include "liveops/goals/TodaysGoalsSettings.h"

namespace vellicor::goals {

enum class TodaysGoalsWidgetState : int32_t { Hidden = 0, Goals = 1, SecretLevel = 2, Completed = 3, Rewards = 4 };

// One goal as the screens show it. They set PreviousValue and clear IsNeedAnimation once they have shown a change.
struct TodaysGoalsUiGoalModel {
    std::string Id{};
    int PreviousValue = 0;
    int Value = 0;  // at most the target
    int Goal = 0;   // the target
    std::string LocalizationKey{}, LocalizationKeyTongue{}, LocalizationKeyMeta{};
    bool IsNeedAnimation = false;
    bool IsAlt = false;
    bool IsComplete = false;
};

using TodaysGoalsUiGoals = std::vector<std::shared_ptr<TodaysGoalsUiGoalModel>>;

struct TodaysGoalsUiSettingsModel {
    bool CanShowWhatsNewPopup = false;
    std::vector<float> ProgressBarPercents;
    TodaysGoalsGameBannerSettings GameBannerSettings;
    float SecretLevelFlareInterval = 0;
};

// The day's goals. A counted event changes the model in place; a new hour and a merge from the cloud replace it.
struct TodaysGoalsWidgetModel {
    TodaysGoalsUiGoals Goals;
    std::vector<std::string> DebugGoals;  // every kind that the host can report
    TodaysGoalsUiSettingsModel UiSettings;
    bool IsCompletedGoals = false;
    bool IsNeedAnimation = false;
};

}  // namespace vellicor::goals
