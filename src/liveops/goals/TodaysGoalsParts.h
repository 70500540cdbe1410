#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"

namespace vellicor::goals {

class TodaysGoalsCacheManager;
class TodaysGoalsDataController;
class TodaysGoalsEventHandler;
class TodaysGoalsLevelsProvider;
class TodaysGoalsParametersProvider;
class TodaysGoalsProgressCalculator;
class TodaysGoalsResourcesManager;
class TodaysGoalsRewardsDataController;
class TodaysGoalsRewardsFacade;
class TodaysGoalsRewardsProvider;
class TodaysGoalsSegmentController;
class TodaysGoalsTimeController;
class TodaysGoalsUiDataProvider;
class TodaysGoalsWidgetDataController;

// The parts of the module, in the order in which the root builds them. The root owns this record. Classes that draw on
// most of the module, such as the cloud's merge and the screens' data, take it instead of a dozen arguments.
struct TodaysGoalsParts {
    TodaysGoalsInitializationData Host;
    Ref<TodaysGoalsTimeController> TimeController{};
    std::shared_ptr<TodaysGoalsCacheManager> CacheManager{};
    std::shared_ptr<TodaysGoalsDataController> DataController{};
    std::shared_ptr<TodaysGoalsWidgetDataController> WidgetDataController{};
    std::shared_ptr<TodaysGoalsResourcesManager> ResourcesManager{};
    std::shared_ptr<TodaysGoalsSegmentController> SegmentController{};
    std::shared_ptr<TodaysGoalsEventHandler> EventHandler{};
    std::shared_ptr<TodaysGoalsLevelsProvider> LevelsProvider{};
    std::shared_ptr<TodaysGoalsRewardsDataController> RewardsDataController{};
    std::shared_ptr<TodaysGoalsRewardsProvider> RewardsProvider{};
    std::shared_ptr<TodaysGoalsRewardsFacade> RewardsFacade{};
    std::shared_ptr<TodaysGoalsParametersProvider> ParametersProvider{};
    std::shared_ptr<TodaysGoalsUiDataProvider> UiDataProvider{};
    std::shared_ptr<TodaysGoalsProgressCalculator> ProgressCalculator{};
};

}  // namespace vellicor::goals
