#pragma once

#include "savedata/records/ExtraPiecesData.h"

namespace vellicor::retention {

using savedata::EventState;

// The special level whose pieces are being collected, as it was last loaded.
struct ExtraPieceLevelInfo {
    int OrvilId = 0;
    uint32_t Crc = 0;
    std::vector<std::string> PieceIds;
};

// The event's record and the rules by which pieces unlock special levels. Callers save after a change.
class ExtraPieceDataProvider
    : public savedata::StoredDataController<savedata::ExtraPiecesData, savedata::ExtraPiecesDataWrapper> {
public:
    explicit ExtraPieceDataProvider(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    // Fits a running event to the configured number of special levels, which may have changed since it was saved.
    void Initialize(int levelsCount);

    using StoredDataController::Data;
    using StoredDataController::Save;

    bool IsInProgress() { return Data().EventState == EventState::Progress; }
    int TotalLevelsCount() const { return _totalLevelsCount; }
    int GetCurrentLevelIndex() { return Data().LevelIndex; }
    int GetPiecesCountInLevel(int index) { return Data().GetPiecesInLevel(index); }  // 0 until it was first loaded
    int GetCompletedPiecesCountForCurrentLevel();                                    // includes the bonus pieces
    bool IsLevelUnlocked(int index) { return Data().IsLevelUnlocked(static_cast<uint8_t>(index)); }
    bool IsLevelCompleted(int index) { return Data().IsLevelCompleted(static_cast<uint8_t>(index)); }
    bool IsWon() { return IsLevelUnlocked(_totalLevelsCount - 1); }

    void CacheLevelInfo(ExtraPieceLevelInfo info) { _levelInfo = std::move(info); }
    const ExtraPieceLevelInfo& LevelInfo() const { return _levelInfo; }
    // Returns true if the current level is unlocked now: the bonus pieces cover whatever is still missing.
    bool AddCompletedPieces(const std::vector<std::string>& ids, int bonus);
    void UnlockCurrentLevel();

private:
    void ClearCurrentLevelProgress();

    ExtraPieceLevelInfo _levelInfo;
    int _totalLevelsCount = 0;
};

}  // namespace vellicor::retention
