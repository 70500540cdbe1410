/*
 * Keeps the bar's last value in a stored record, next to the day that it belongs to. Only
 * GetProgress moves the record to a new day, so call it before the first SetProgress of that day:
 * a value set earlier would be reset to 0 by the next GetProgress.
 */
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"

#include <cmath>

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

TodaysGoalsWidgetDataController::TodaysGoalsWidgetDataController(const TodaysGoalsInitializationData& host,
                                                                 Ref<TodaysGoalsTimeController> timeController)
    : _migrationDataProvider(host.MigrationDataProvider),
      _timeController(std::move(timeController)),
      _dataProvider(TodaysGoalsWidgetDataWrapper::GetOrCreate(host)) {}

void TodaysGoalsWidgetDataController::Initialize() {
    _dataProvider->MigrateOnce("TodaysGoalsWidgetDataController.Data", _migrationDataProvider.Get());
}

float TodaysGoalsWidgetDataController::GetProgress() {
    TodaysGoalsWidgetData& data = *_dataProvider->Data();
    const uint32_t today = _timeController->TodayBinary();
    // Stores today and compares the day that was there before, so the reset and its write happen
    // once a day.
    if (std::exchange(data.ActualDate, today) != today) {
        data.ProgressBarValue = 0;
        _dataProvider->Write();
    }
    return data.ProgressBarValue;
}

void TodaysGoalsWidgetDataController::SetProgress(float progress) {
    TodaysGoalsWidgetData& data = *_dataProvider->Data();
    // An ignored value is not stored either, so small steps add up: after 0.50, 0.505 is dropped
    // but 0.512 is written.
    if (std::abs(progress - data.ProgressBarValue) <= 0.01f) return;
    data.ProgressBarValue = progress;
    _dataProvider->Write();
}

}  // namespace vellicor::goals
