#include "liveops/goals/progress/TodaysGoalsDataController.h"

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

void TodaysGoalsDataController::Initialize() {
    _host.AppStateSender->ActivityChanged.Add(this, &TodaysGoalsDataController::OnActivityChanged);
    _timeController->DateChanged.Add(this, &TodaysGoalsDataController::UpdateData);
    _dataProvider = TodaysGoalsCommonDataProvider::GetOrCreate(_host);
    _dataProvider->MigrateOnce("TodaysGoalsDataController.Data", _host.MigrationDataProvider.Get());
    if (Data().ModuleInstallDate == 0) {
        Data().ModuleInstallDate = _timeController->TodayBinary();
        Data().WasWhatsNewPopupShown = true;  // nothing is new to a new player
    }
    UpdateData();
}

TodaysGoalsData& TodaysGoalsDataController::Data() const {
    return *Ref<TodaysGoalsCommonDataProvider>(_dataProvider)->Data();
}

TodaysGoalsModel& TodaysGoalsDataController::TodaysModel() {
    TodaysGoalsData& data = Data();
    const uint32_t today = _timeController->TodayBinary();
    if (std::exchange(data.ActualDate, today) != today) data.ActualModel = {};
    return data.ActualModel;
}

DateTime TodaysGoalsDataController::ModuleInstallDate() const {
    return FromUnixTimestamp(Data().ModuleInstallDate);
}

void TodaysGoalsDataController::SaveData() {
    _dataProvider->Write();
}

void TodaysGoalsDataController::UpdateData() {
    constexpr size_t ActivityDays = 7;
    TodaysModel();
    auto& activity = Data().ActivityDictionary;
    activity[_timeController->TodayBinary()] += 0;  // a day without a level counts, too
    if (activity.size() > ActivityDays) activity.erase(uint32_t{std::ranges::min(activity).first});
    SaveData();
}

void TodaysGoalsDataController::OnActivityChanged(int value) {
    Data().ActivityDictionary[_timeController->TodayBinary()] += value;
    SaveData();
}

}  // namespace vellicor::goals
