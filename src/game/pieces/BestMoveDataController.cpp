/*
 * Keeps a list of failed piece ids for each level in the saved data. Apart from RemoveLevel, which
 * takes an id, the methods work on the current level, so SetCurrentLevel has to come first; until
 * then no piece counts as failed and additions are dropped.
 */
#include "game/pieces/BestMoveDataController.h"

#include <algorithm>

namespace vellicor::game {

void BestMoveDataController::SetCurrentLevel(int levelId) {
    _currentLevelId = levelId;
    // A list that is already there stays as it is, so a level taken up again still knows its
    // failed pieces.
    Data().FailedPieceIdsByLevelId.try_emplace(levelId);
}

std::vector<std::string>* BestMoveDataController::CurrentFailedPieces() {
    if (!_currentLevelId) return nullptr;
    auto& levels = Data().FailedPieceIdsByLevelId;
    auto found = levels.find(*_currentLevelId);
    return found == levels.end() ? nullptr : &found->second;
}

bool BestMoveDataController::IsPieceFailed(const std::string& pieceId) {
    const auto* failed = CurrentFailedPieces();
    return failed && std::ranges::count(*failed, pieceId) > 0;
}

void BestMoveDataController::AddFailedPiece(const std::string& pieceId) {
    auto* failed = CurrentFailedPieces();
    if (!failed || IsPieceFailed(pieceId)) return;
    failed->push_back(pieceId);
    Save();
}

void BestMoveDataController::ResetCurrentLevel() {
    auto* failed = CurrentFailedPieces();
    if (!failed) return;
    failed->clear();
    Save();
}

void BestMoveDataController::RemoveLevel(int levelId) {
    if (Data().FailedPieceIdsByLevelId.erase(levelId) == 0) return;
    if (_currentLevelId == levelId) _currentLevelId.reset();
    Save();
}

}  // namespace vellicor::game
