#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"

namespace vellicor::goals {

class TodaysGoalsTimeController;
struct TodaysGoalsWidgetDataWrapper;

// Remembers the value that the progress bar last showed, so that the bar animates only what is new to the player.
class TodaysGoalsWidgetDataController : public Object {
public:
    TodaysGoalsWidgetDataController(const TodaysGoalsInitializationData& host,
                                    Ref<TodaysGoalsTimeController> timeController);
    void Initialize();

    float GetProgress();               // 0 on a new day
    void SetProgress(float progress);  // ignores a change of 0.01 or less

private:
    Ref<IDataProvider> _migrationDataProvider;
    Ref<TodaysGoalsTimeController> _timeController;
    std::shared_ptr<TodaysGoalsWidgetDataWrapper> _dataProvider;
};

}  // namespace vellicor::goals
