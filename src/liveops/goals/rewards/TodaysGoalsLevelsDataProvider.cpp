/*
 * Keeps the place among the levels in one stored record and answers questions about it by the day.
 * Started, completed and progress count only while LevelSetupDate is today, so a new day needs no
 * reset. Changes are made in memory, and callers follow them with SaveData.
 */
#include "liveops/goals/rewards/TodaysGoalsLevelsDataProvider.h"

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"

namespace vellicor::goals {

TodaysGoalsLevelsDataProvider::TodaysGoalsLevelsDataProvider(const TodaysGoalsInitializationData& host,
                                                             Ref<TodaysGoalsTimeController> timeController)
    : _timeController(std::move(timeController)), _dataProvider(TodaysGoalsLevelsDataWrapper::GetOrCreate(host)) {
    _dataProvider->MigrateOnce("TodaysGoalsLevelsProvider.Data", host.MigrationDataProvider.Get());
}

TodaysGoalsLevelsProviderData& TodaysGoalsLevelsDataProvider::Data() const {
    return *_dataProvider->Data();
}

void TodaysGoalsLevelsDataProvider::SetData(const TodaysGoalsLevelsProviderData& record) {
    // The right side runs first: it puts the new record in place and yields the old one, whose
    // flag is then written back. Migration concerns this device, so a record from elsewhere must
    // not change it.
    Data().IsMigrated = std::exchange(Data(), record).IsMigrated;
}

void TodaysGoalsLevelsDataProvider::SaveData() {
    _dataProvider->Write();
}

bool TodaysGoalsLevelsDataProvider::IsLevelDateToday() const {
    return _timeController->CountsAsToday(Data().LevelSetupDate);
}

bool TodaysGoalsLevelsDataProvider::HasLevelsToPlay(int count) const {
    const int index = Data().ActualLevelIndex;
    // With 5 levels, index 3 still has one to come, index 4 counts only until it is completed, and
    // index 5 is played out.
    return index < count - 1 || (index < count && !Data().IsLevelCompleted);
}

void TodaysGoalsLevelsDataProvider::StartLevel() {
    TodaysGoalsLevelsProviderData& data = Data();
    data.IsLevelStarted = true;
    data.IsLevelCompleted = false;
    data.ActualProgress = 0;
    data.LevelSetupDate = _timeController->TodayBinary();
}

bool TodaysGoalsLevelsDataProvider::TrySetProgress(float progress) {
    if (IsLevelDateToday()) Data().ActualProgress = progress;
    return IsLevelDateToday();
}

void TodaysGoalsLevelsDataProvider::BeginPackage(int sequence) {
    TodaysGoalsLevelsProviderData& data = Data();
    data.ActualSequence = sequence;
    data.ActualLevelIndex = -1;
    // A level completed today keeps its flags and progress, so today's result survives the change
    // of package.
    if (IsActualLevelCompleted()) return;
    data.ActualProgress = 0;
    data.IsLevelStarted = data.IsLevelCompleted = false;
}

}  // namespace vellicor::goals
