#pragma once

#include "engine/DateTime.h"
#include "savedata/records/HistoryDataContainer.h"

namespace vellicor::levels {

class LevelEvents;
class LevelModel;

// The dated list itself, the latest last. All times are the device's own readings, whatever its time zone is.
class HistoryDataController
    : public savedata::StoredDataController<savedata::HistoryDataContainer, savedata::HistoryDataWrapper> {
public:
    explicit HistoryDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    void AddLevelComplete(int orvilId, const DateTime& dateTime);
    void ClearTooOldHistory(const DateTime& currentDate, int daysCount);
    int GetCompletedLevelsCountInLastDays(const DateTime& currentDate, int daysCount);
    void CorrectTimes(const DateTime& currentDate);
    // Takes over the levels that are missing here.
    void MergeIntoCurrentHistory(const savedata::HistoryDataContainer& other);

    storage::Bytes GetSyncData() { return _wrapper->GetBytes(); }
    void SetSyncData(storage::ByteView bytes);
    using StoredDataController::Save;
};

// Remembers when levels were completed for the first time, for a month: to tell how much somebody plays.
class LevelCompleteHistory : public Object {
public:
    explicit LevelCompleteHistory(savedata::SaveDataStorage& storage)
        : _historyData(std::make_shared<HistoryDataController>(storage)) {}
    void Initialize(LevelEvents& gameEvents);

    int GetCompletedLevelsCountInLastDays(int daysCount) const;

    // For the player's other devices.
    storage::Bytes GetSyncData() const { return _historyData->GetSyncData(); }
    void SetSyncData(storage::ByteView bytes);

private:
    static constexpr int HistoryLengthDays = 30;

    void OnLevelComplete(LevelModel* level, bool wasUsedHint);

    std::shared_ptr<HistoryDataController> _historyData;
};

}  // namespace vellicor::levels
