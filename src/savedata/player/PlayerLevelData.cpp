/*
 * Keeps the progress of one level in a model in memory and hands it to LevelsDataProvider when it
 * is worth writing. UpdateLevelDataModel fills the model from the stored record, and the other
 * methods then change it. Store passes on the whole model, so changes that don't store by
 * themselves go along with the next one that does. _isAdditionalLevel picks the provider's
 * methods: additional levels are addressed by _indexInScroll, regular ones by id.
 */
#include "savedata/player/PlayerLevelData.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "savedata/player/LevelsDataProvider.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::savedata {

PlayerLevelData::PlayerLevelData(int orvilLevelId, bool isAdditionalLevel, int indexInScroll)
    : _orvilLevelId(orvilLevelId),
      _isAdditionalLevel(isAdditionalLevel),
      _indexInScroll(indexInScroll),
      _levelDataModel(std::make_shared<LevelDataModel>(orvilLevelId)) {}

LevelsDataProvider& PlayerLevelData::Levels() {
    return ProjectContext::GetInstance<PlayerData>()->LevelsData();
}

void PlayerLevelData::UpdateLevelDataModel() {
    bool isStored = _isAdditionalLevel
                        ? Levels().TryGetAdditionalLevelDataModel(_indexInScroll, _orvilLevelId, _levelDataModel)
                        : Levels().TryGetLevelData(_orvilLevelId, _levelDataModel);
    // A fresh model drops what an earlier one held, so references taken from IdsOfMatchedPieces
    // before this don't belong to the current model.
    if (!isStored) _levelDataModel = std::make_shared<LevelDataModel>(_orvilLevelId);
}

void PlayerLevelData::Store() {
    if (_isAdditionalLevel) {
        Levels().UpdateAdditionalLevelDataModel(_indexInScroll, _levelDataModel);
    } else {
        Levels().SaveLevelData(_levelDataModel);
    }
}

void PlayerLevelData::StoreIfInProgress() {
    size_t matched = _levelDataModel->MatchedPiecesIds.size();
    // With a PiecesCount of 40, 1 to 39 matches are written, 0 and 40 are not.
    if (matched > 0 && static_cast<int>(matched) != _levelDataModel->PiecesCount) Store();
}

void PlayerLevelData::Clear() {
    if (_isAdditionalLevel) {
        Levels().ClearAdditionalLevelData(_indexInScroll);
    } else {
        Levels().ClearLevelData(_levelDataModel->Id);
    }
    _levelDataModel->ResetData();
}

void PlayerLevelData::MatchPiece(const std::string& pieceId) {
    // Added before the check in StoreIfInProgress, which would otherwise still count 0 on the
    // first match and write nothing.
    _levelDataModel->MatchedPiecesIds.push_back(pieceId);
    Levels().UpdateLastProgressDateByOrvilId(_orvilLevelId);
    StoreIfInProgress();
}

float PlayerLevelData::Progress() const {
    size_t matched = _levelDataModel->MatchedPiecesIds.size();
    // Also keeps the division from a zero PiecesCount. 3 matches of 12 give 0.25.
    if (matched == 0 || PiecesCount() < 1) return 0;
    return static_cast<float>(matched) / static_cast<float>(PiecesCount());
}

void PlayerLevelData::AddEarlyPlacedPiece(const std::string& pieceId, int stageNumber) {
    if (pieceId.empty()) return;  // no reader of the record accepts such a key
    _levelDataModel->EarlyPlacedStageByPieceId[pieceId] = stageNumber;  // written with the piece's match, which follows
}

bool PlayerLevelData::TryGetEarlyPlacedStage(const std::string& pieceId, int& stageNumber) const {
    auto found = _levelDataModel->EarlyPlacedStageByPieceId.find(pieceId);
    // A miss sets 0, so only the returned value tells it from a stored stage 0.
    stageNumber = found == _levelDataModel->EarlyPlacedStageByPieceId.end() ? 0 : found->second;
    return found != _levelDataModel->EarlyPlacedStageByPieceId.end();
}

void PlayerLevelData::AddPieceFromChestToDeck(const std::string& pieceId) {
    std::vector<std::string>& ids = _levelDataModel->ChestPiecesIdsInDeck;
    if (std::ranges::find(ids, pieceId) != ids.end()) return;
    ids.push_back(pieceId);
    if (!_levelDataModel->MatchedPiecesIds.empty()) Store();
}

void PlayerLevelData::SetTimeSpentPerLevelInSeconds(int seconds) {
    _levelDataModel->TimeSpentPerLevelInSeconds = seconds;
    StoreIfInProgress();
}

void PlayerLevelData::SetCurrentGroupProgress(float progress) {
    // Set before the event, so that a handler reading CurrentGroupProgress gets the new value.
    _currentGroupProgress = progress;
    CurrentGroupProgressChanged(progress);
}

}  // namespace vellicor::savedata
