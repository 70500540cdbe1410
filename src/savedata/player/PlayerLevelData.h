#pragma once

#include "engine/Event.h"
#include "savedata/records/LevelsDataContainer.h"

namespace vellicor::savedata {

class LevelsDataProvider;

// How far the player has come in one level. Every matched piece is on the disk when MatchPiece returns; a level without
// matched pieces leaves nothing there, and neither does the last match, after which the level's record goes anyway.
class PlayerLevelData : public Object {
public:
    // Reads nothing yet: UpdateLevelDataModel does, before anything else is asked.
    PlayerLevelData(int orvilLevelId, bool isAdditionalLevel, int indexInScroll);

    void UpdateLevelDataModel();
    void Clear();  // the record goes, and so does all that is known about pieces

    std::vector<std::string>& IdsOfMatchedPieces() { return _levelDataModel->MatchedPiecesIds; }
    void MatchPiece(const std::string& pieceId);
    float Progress() const;  // 0 to 1
    bool IsInProcess() const { return Progress() > 0 && Progress() < 1; }
    int PiecesCount() const { return _levelDataModel->PiecesCount; }
    void SetPiecesCount(int count) { _levelDataModel->PiecesCount = count; }

    // Pieces placed before their own stage, and the stage during which that happened.
    void AddEarlyPlacedPiece(const std::string& pieceId, int stageNumber);
    bool TryGetEarlyPlacedStage(const std::string& pieceId, int& stageNumber) const;
    int EarlyPlacedPiecesCount() const { return static_cast<int>(_levelDataModel->EarlyPlacedStageByPieceId.size()); }

    std::vector<std::string>& ChestPiecesIdsInDeck() { return _levelDataModel->ChestPiecesIdsInDeck; }
    void AddPieceFromChestToDeck(const std::string& pieceId);

    // These two are written with the next match.
    bool WasUsedHint() const { return _levelDataModel->WasUsedHint; }
    void SetWasUsedHint(bool wasUsed) { _levelDataModel->WasUsedHint = wasUsed; }
    bool WasRestarted() const { return _levelDataModel->WasRestarted; }
    void SetWasRestarted(bool wasRestarted) { _levelDataModel->WasRestarted = wasRestarted; }

    int TimeSpentPerLevelInSeconds() const { return _levelDataModel->TimeSpentPerLevelInSeconds; }
    void SetTimeSpentPerLevelInSeconds(int seconds);

    // Of the pieces that the player has in front of him; not kept.
    float CurrentGroupProgress() const { return _currentGroupProgress; }
    void SetCurrentGroupProgress(float progress);
    Event<float> CurrentGroupProgressChanged;

private:
    static LevelsDataProvider& Levels();
    void Store();
    void StoreIfInProgress();

    const int _orvilLevelId;
    const bool _isAdditionalLevel;
    const int _indexInScroll;
    std::shared_ptr<LevelDataModel> _levelDataModel;
    float _currentGroupProgress = 0;
};

}  // namespace vellicor::savedata
