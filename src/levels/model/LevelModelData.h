#pragma once

#include "levels/model/LevelTypes.h"
#include "savedata/player/PlayerLevelData.h"

namespace vellicor::levels {

// What is known of a level while it is in use, and a live view of how far the player has come in it. The progress
// itself stands in the player's saves: every data of the same level sees the same.
class LevelModelData : public Object {
public:
    LevelModelData(int orvilId, LevelType type, bool isBonusLevel, bool isCompleted, int indexInScroll,
                   std::string levelNumForAnalytics, LevelSubtype subtype);

    Event<float> OnCurrentGroupProgressChanged;

    const int OrvilId;        // in the catalogue
    const int IndexInScroll;  // place in the gallery, -1 for levels outside it
    const LevelType Type;
    const LevelSubtype Subtype;
    const bool IsBonusLevel;
    const std::string LevelNumForAnalytics;

    LevelMode Mode = LevelMode::Game;
    std::string Placement;         // where the level was started, if somebody said so
    std::string ModeForAnalytics;  // when empty, the one of the level's type counts
    bool IsFirstComplete = false;  // it was completed just now, for the first time
    bool IsCompleted = false;
    int TotalGroupsCount = 0;

    // The first level of all, which teaches.
    bool IsTutorial() const { return Type == LevelType::Progression && IndexInScroll == 0; }

    const std::string& ContentId() const { return _contentId; }
    void SetContentId(std::string contentId);  // and reads the progress anew

    // ---- Progress ----
    bool IsInProcess() const { return _playerData->IsInProcess(); }  // begun and not finished
    float Progress() const { return _playerData->Progress(); }       // 0 to 1
    int TotalPiecesCount() const { return _playerData->PiecesCount(); }
    std::vector<std::string>& IdsOfMatchedPieces() { return _playerData->IdsOfMatchedPieces(); }
    std::vector<std::string>& ChestPiecesIdsInDeck() { return _playerData->ChestPiecesIdsInDeck(); }
    float CurrentGroupProgress() const { return _playerData->CurrentGroupProgress(); }
    int EarlyPlacedPiecesCount() const { return _playerData->EarlyPlacedPiecesCount(); }

    bool WasUsedHint() const { return _playerData->WasUsedHint(); }
    void SetWasUsedHint(bool wasUsed) { _playerData->SetWasUsedHint(wasUsed); }
    bool WasRestarted() const { return _playerData->WasRestarted(); }
    void SetWasRestarted(bool wasRestarted) { _playerData->SetWasRestarted(wasRestarted); }
    int TimeSpentPerLevelInSeconds() const { return _playerData->TimeSpentPerLevelInSeconds(); }
    void SetTimeSpentPerLevelInSeconds(int seconds) { _playerData->SetTimeSpentPerLevelInSeconds(seconds); }

    void MatchPiece(const std::string& pieceId) { _playerData->MatchPiece(pieceId); }
    void AddPieceFromChestToDeck(const std::string& pieceId) { _playerData->AddPieceFromChestToDeck(pieceId); }
    void AddEarlyPlacedPiece(const std::string& pieceId, int stageNumber) {
        _playerData->AddEarlyPlacedPiece(pieceId, stageNumber);
    }
    bool TryGetEarlyPlacedStage(const std::string& pieceId, int& stageNumber) const {
        return _playerData->TryGetEarlyPlacedStage(pieceId, stageNumber);
    }
    void SetPiecesCount(int count) { _playerData->SetPiecesCount(count); }
    void SetCurrentGroupProgress(float progress) { _playerData->SetCurrentGroupProgress(progress); }
    void UpdateLevelDataModel() { _playerData->UpdateLevelDataModel(); }
    void Clear() { _playerData->Clear(); }

    std::string ToString() const;

private:
    std::string _contentId;
    std::shared_ptr<savedata::PlayerLevelData> _playerData;
};

}  // namespace vellicor::levels
