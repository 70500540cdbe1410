/*
 * Keeps a time-ordered list of first completions and counts the recent ones by binary search. A
 * completed level raises an event, upon which the record is added, old ones are cut off and the
 * list is saved. Both searches rely on ascending times, so records go in through AddLevelComplete.
 * Counting first moves unbelievable times to the present, which can change and save the list.
 */
#include "levels/history/LevelCompleteHistory.h"

#include <algorithm>
#include <set>

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"
#include "levels/flow/LevelEvents.h"
#include "levels/model/LevelModel.h"

namespace vellicor::levels {

using savedata::HistoryRecord;

void HistoryDataController::AddLevelComplete(int orvilId, const DateTime& dateTime) {
    const uint32_t seconds = ToUnixTimestamp(dateTime);
    std::vector<HistoryRecord>& history = Data().History;
    // Finds the place behind records of the same second, which keeps the order of adding. With
    // times 100, 200, 200 and 300, a new 200 goes in before the 300.
    auto later = std::ranges::upper_bound(history, seconds, {}, &HistoryRecord::DateTimeUnix);
    history.insert(later, {orvilId, seconds});
}

void HistoryDataController::ClearTooOldHistory(const DateTime& currentDate, int daysCount) {
    // Counting may reorder the list, so it comes before the iterators are taken. With 40 records
    // of which 12 are recent, the first 28 are erased. Saving is left to the caller.
    const int recent = GetCompletedLevelsCountInLastDays(currentDate, daysCount);
    std::vector<HistoryRecord>& history = Data().History;
    history.erase(history.begin(), history.end() - recent);
}

// Levels that were completed by a clock that was ahead would count as recent for years.
void HistoryDataController::CorrectTimes(const DateTime& currentDate) {
    const auto isWrong = [now = currentDate.UnixSeconds()](const HistoryRecord& record) {
        return !IsBelievable(record.DateTimeUnix, now);
    };
    // A copy is needed because erasing loses the wrong records, which are then added again with
    // the current time. Without wrong ones nothing is written.
    const std::vector<HistoryRecord> before = Data().History;
    if (std::erase_if(Data().History, isWrong) == 0) return;
    for (const HistoryRecord& record : before) {
        if (isWrong(record)) AddLevelComplete(record.OrvilId, currentDate);
    }
    Save();
}

int HistoryDataController::GetCompletedLevelsCountInLastDays(const DateTime& currentDate, int daysCount) {
    CorrectTimes(currentDate);
    const int64_t oldest = currentDate.AddDays(-daysCount).UnixSeconds();
    const std::vector<HistoryRecord>& history = Data().History;
    // A record exactly daysCount days old still counts, as lower_bound stops at the first time not
    // before the limit.
    auto first = std::ranges::lower_bound(history, oldest, {}, &HistoryRecord::DateTimeUnix);
    return static_cast<int>(history.end() - first);
}

void HistoryDataController::SetSyncData(storage::ByteView bytes) {
    std::shared_ptr<savedata::HistoryDataContainer> received;
    // Empty or unreadable bytes leave the list as it is.
    if (bytes.empty() || !savedata::BinaryDataFacadeDecorator::TryDeserialize(bytes, received)) return;
    MergeIntoCurrentHistory(*received);
}

void HistoryDataController::MergeIntoCurrentHistory(const savedata::HistoryDataContainer& other) {
    std::set<int> known;
    for (const HistoryRecord& record : Data().History) known.insert(record.OrvilId);
    for (const HistoryRecord& record : other.History) {
        // A level known here keeps its own time, even if the other device completed it earlier.
        if (known.contains(record.OrvilId)) continue;
        AddLevelComplete(record.OrvilId, FromUnixTimestamp(record.DateTimeUnix));
    }
}

void LevelCompleteHistory::Initialize(LevelEvents& gameEvents) {
    gameEvents.OnLevelComplete.Add(this, &LevelCompleteHistory::OnLevelComplete);
}

void LevelCompleteHistory::OnLevelComplete(LevelModel* level, bool) {
    // Tutorials and replays are left out, so IsFirstComplete must be set before the event is
    // raised.
    if (level->Data->IsTutorial() || !level->Data->IsFirstComplete) return;
    // One reading serves both calls, so the new record and the cut-off are measured by the same
    // moment.
    const DateTime now = ETime::Now();
    _historyData->AddLevelComplete(level->Data->OrvilId, now);
    _historyData->ClearTooOldHistory(now, HistoryLengthDays);
    _historyData->Save();
}

int LevelCompleteHistory::GetCompletedLevelsCountInLastDays(int daysCount) const {
    return _historyData->GetCompletedLevelsCountInLastDays(ETime::Now(), daysCount);
}

void LevelCompleteHistory::SetSyncData(storage::ByteView bytes) {
    // The controller merges in memory only, so the save has to follow.
    _historyData->SetSyncData(bytes);
    _historyData->Save();
}

}  // namespace vellicor::levels
