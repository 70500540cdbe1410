/*
 * Changes the lists of the extra pieces event and resets the event while its schedule stays.
 */
#include "savedata/records/ExtraPiecesData.h"

#include <algorithm>

namespace vellicor::savedata {

void ExtraPiecesData::CompletePieces(const std::vector<std::string>& completedPieces) {
    _completedPieceIds.insert(_completedPieceIds.end(), completedPieces.begin(), completedPieces.end());
}

void ExtraPiecesData::SetLevelId(int index, int orvilId) {
    // Replaces an existing entry only; the list grows through AppendLevel.
    if (index >= 0 && index < GetLevelsCount()) _levels[static_cast<size_t>(index)] = orvilId;
}

int ExtraPiecesData::GetPiecesInLevel(int levelIndex) const {
    auto index = static_cast<size_t>(levelIndex);
    // A negative index turns into a huge size_t and so gives 0 as well.
    return index < _piecesInLevel.size() ? _piecesInLevel[index] : 0;
}

void ExtraPiecesData::SetPiecesInLevelCount(int levelIndex, int piecesInLevel) {
    auto index = static_cast<size_t>(levelIndex);
    // Skipped places get 0: with 2 entries, index 4 makes 5, and entries 2 and 3 are 0.
    if (index >= _piecesInLevel.size()) _piecesInLevel.resize(index + 1);
    _piecesInLevel[index] = piecesInLevel;
}

bool ExtraPiecesData::IsLevelCompleted(uint8_t levelIndex) const {
    return std::ranges::find(_completedIndexes, levelIndex) != _completedIndexes.end();
}

void ExtraPiecesData::CutCompletedLevels(int toLevelsCount) {
    auto count = static_cast<size_t>(toLevelsCount);
    // Cuts by order of completion, not by level index: {2, 0, 1} cut to 2 leaves {2, 0}.
    if (count < _completedIndexes.size()) _completedIndexes.resize(count);
}

void ExtraPiecesData::ClearAll() {
    // Starting from a new object resets every field that isn't copied below, so a new schedule
    // field must be added to the copies to outlast the event.
    ExtraPiecesData cleared;
    cleared.SegmentParams = SegmentParams;
    cleared.CurrentEventStartTimestamp = CurrentEventStartTimestamp;
    cleared.CurrentEventEndTimestamp = CurrentEventEndTimestamp;
    cleared.NextEventStartTimestamp = NextEventStartTimestamp;
    cleared.LastSentSegmentIndex = LastSentSegmentIndex;
    cleared.SchedulerType = SchedulerType;
    cleared.LastUsedEventId = LastUsedEventId;
    *this = std::move(cleared);
}

}  // namespace vellicor::savedata
