#include "liveops/goals/progress/TodaysGoalsDataController.h"

#include "core/time/WrongClock.h"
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
    if (Data().ActualDate != _timeController->TodayBinary()) ChangeDay();
    return Data().ActualModel;
}

// What was counted on the day that is left is put aside with that day's goals, because a clock that is set back or
// corrected can return to it. It starts anew if a day after tomorrow has handed out a reward, since only the last one is
// remembered.
void TodaysGoalsDataController::ChangeDay() {
    TodaysGoalsData& data = Data();
    const auto otherDayFile = TodaysGoalsOtherDayWrapper::GetOrCreate(_host);
    const auto goalsFile = TodaysGoalsSegmentDataWrapper::GetOrCreate(_host);
    TodaysGoalsActualTasks& goals = goalsFile->Data()->SavedSegment;
    const TodaysGoalsOtherDay left{data.ActualDate, data.ActualModel, data.ActualSegmentIndex,
                                   data.CalculateSegmentDate, goals};
    const TodaysGoalsOtherDay kept = *otherDayFile->Data();
    const uint32_t today = _timeController->TodayBinary();
    data.ActualDate = today;
    data.ActualModel = {};
    _host.LocalStorage->SaveTogether([&] {
        if (kept.Date == today && LastRewardDay() <= today + TodaysGoalsTimeController::SecondsPerDay) {
            data.ActualModel = kept.Counts;
            data.ActualSegmentIndex = kept.SegmentIndex;
            data.CalculateSegmentDate = kept.CalculateSegmentDate;
            goals = kept.Goals;
            goalsFile->Write();
        }
        if (left.Counts.EventsData.size() > 0 && !IsClockBehind(left.Date)) {
            *otherDayFile->Data() = left;
            otherDayFile->Write();
        }
        SaveData();
    });
}

int64_t TodaysGoalsDataController::LastRewardDay() const {
    const auto& rewards = *TodaysGoalsRewardsDataWrapper::GetOrCreate(_host)->Data();
    const auto& levels = *TodaysGoalsLevelsDataWrapper::GetOrCreate(_host)->Data();
    return std::max({rewards.RewardReceivingDate, rewards.RewardFirstPartReceivingDate, levels.LevelSetupDate});
}

DateTime TodaysGoalsDataController::ModuleInstallDate() const {
    return FromUnixTimestamp(Data().ModuleInstallDate);
}

void TodaysGoalsDataController::SaveData() {
    _dataProvider->Write();
}

// The days of a wrong clock would push the real ones out of the activity.
void TodaysGoalsDataController::CorrectDates() {
    const uint32_t today = _timeController->TodayBinary();
    MoveToNowIfWrong(Data().ModuleInstallDate, today);
    MoveToNowIfWrong(Data().CalculateSegmentDate, today);
    for (const auto& [day, levels] : OrderedMap(Data().ActivityDictionary)) {
        if (!IsBelievable(day, today)) Data().ActivityDictionary.erase(day);
    }
}

void TodaysGoalsDataController::UpdateData() {
    constexpr size_t ActivityDays = 7;
    CorrectDates();
    TodaysModel();
    auto& activity = Data().ActivityDictionary;
    if (!IsClockBehind()) activity[_timeController->TodayBinary()] += 0;  // a day without a level counts, too
    if (activity.size() > ActivityDays) activity.erase(uint32_t{std::ranges::min(activity).first});
    SaveData();
}

void TodaysGoalsDataController::OnActivityChanged(int value) {
    if (IsClockBehind()) return;
    Data().ActivityDictionary[_timeController->TodayBinary()] += value;
    SaveData();
}

}  // namespace vellicor::goals
