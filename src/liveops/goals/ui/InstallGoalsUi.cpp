/*
 * Registers the component and asset classes of the goals interface in a single call. The registry
 * is reached through App, so the application and its assets must exist by then. Classes are passed
 * as template arguments, which is why the headers that define them are included here.
 */
#include "liveops/goals/ui/InstallGoalsUi.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/goals/ui/TodaysGoalDebugInputField.h"
#include "liveops/goals/ui/TodaysGoalsWidgetController.h"
#include "liveops/goals/ui/banners/TodaysGoalsGameBannerContainer.h"
#include "liveops/goals/ui/banners/TodaysGoalsToast.h"
#include "liveops/goals/ui/banners/TodaysGoalsTongue.h"
#include "liveops/goals/ui/popups/TodaysGoalsRewardPopupView.h"
#include "liveops/goals/ui/popups/TodaysGoalsWhatsNewPopupVc.h"

namespace vellicor::goals {

// Components such as TodaysGoalBehaviour and assets such as TodaysGoalsIcons go into the same
// registry. Nested value structs such as LayoutVariantData aren't listed, though they have a
// Describe too.
void InstallGoalsUiClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ThemeSettingsTg, TodaysGoalsIcons, TodaysGoalDebugInputField>();
    registry.Add<TodaysGoalsWidgetController, TodaysGoalsSection, TodaysGoalsWidgetGoals, TodaysGoalBehaviour>();
    registry.Add<TodaysGoalsProgressBar, TodaysGoalsProgressBarPopOver, TodaysGoalsWidgetSecretLevel>();
    registry.Add<TodaysGoalsGameBannerContainer, TodaysGoalsToast, TodaysGoalsWidgetReward>();
    registry.Add<TodaysGoalsTongue, TodaysGoalsTongueGoals, TodaysGoalsTongueReward, TodaysGoalBehaviourTongue>();
    registry.Add<TodaysGoalsWhatsNewPopupVc, TodaysGoalsRewardPopupView>();
    registry.Add<TodaysGoalsRewardPageDefault, TodaysGoalsAnimatedObject>();
}

}  // namespace vellicor::goals
