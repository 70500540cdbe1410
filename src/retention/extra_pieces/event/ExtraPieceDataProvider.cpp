/*
 * Keeps the player's progress through the special levels. Found pieces and bonus pieces add up
 * until they cover the current level, which then unlocks: the progress is cleared, and the index
 * moves on or, at the last level, a flag is set. Initialize must come first, as it sets the number
 * of levels that decides which one is last.
 */
#include "retention/extra_pieces/event/ExtraPieceDataProvider.h"

#include <set>

namespace vellicor::retention {

void ExtraPieceDataProvider::Initialize(int levelsCount) {
    _totalLevelsCount = levelsCount;
    savedata::ExtraPiecesData& data = Data();
    if (!IsInProgress()) return;
    // More levels than before: if the last of 5 was unlocked and there are now 7, index 4 becomes
    // 5, and collecting goes on there.
    if (data.IsLastLevelUnlocked && data.LevelIndex + 1 < levelsCount) {
        data.IsLastLevelUnlocked = false;
        ++data.LevelIndex;
        Save();
    } else if (data.LevelIndex >= levelsCount) {
        // Fewer levels than before: with index 5 and just 4 levels left, the index becomes 3 and
        // counts as unlocked.
        data.LevelIndex = static_cast<uint8_t>(levelsCount - 1);
        data.IsLastLevelUnlocked = true;
        data.CutCompletedLevels(levelsCount);
        ClearCurrentLevelProgress();
        Save();
    }
}

int ExtraPieceDataProvider::GetCompletedPiecesCountForCurrentLevel() {
    return Data().GetCompletedPiecesCount() + Data().AccumulatedBonusPieces;
}

bool ExtraPieceDataProvider::AddCompletedPieces(const std::vector<std::string>& ids, int bonus) {
    savedata::ExtraPiecesData& data = Data();
    data.CompletePieces(ids);
    data.AccumulatedBonusPieces += bonus;
    std::set<std::string> missing(_levelInfo.PieceIds.begin(), _levelInfo.PieceIds.end());
    for (const std::string& id : data.GetCompletedPieces()) missing.erase(id);
    // Ids foreign to this level or found twice remove nothing from the set. With 10 pieces needed
    // and 7 of them found, 3 bonus pieces unlock the level.
    if (data.AccumulatedBonusPieces < std::ssize(missing)) return false;
    UnlockCurrentLevel();
    return true;
}

void ExtraPieceDataProvider::UnlockCurrentLevel() {
    ClearCurrentLevelProgress();
    if (Data().LevelIndex < _totalLevelsCount - 1) {
        ++Data().LevelIndex;
    } else {
        Data().IsLastLevelUnlocked = true;
    }
}

void ExtraPieceDataProvider::ClearCurrentLevelProgress() {
    Data().ClearCompletedPieces();
    Data().ClearSelectedPieces();
    Data().AccumulatedBonusPieces = 0;
}

}  // namespace vellicor::retention
