/*
 * Loads the current special level, picks the pieces to hide next and books them once they are
 * collected. The state goes from NotPrepared through Preparing to Prepared, and a failed download
 * or a collection sets it back. CompletePieces ends with such a reset, so the next pieces need
 * another call of PrepareNextDraggablePieces. The selection is written to the event's data, from
 * which OnLoaded restores it if it still fits.
 */
#include "retention/extra_pieces/pieces/ExtraPiecePiecesCache.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/tween/Tween.h"
#include "game/board/PieceInfo.h"
#include "levels/flow/LoadLevelCommand.h"
#include "levels/model/LevelModel.h"

namespace vellicor::retention {

namespace {

// How many pieces the regular levels hide, one after another. Only an event's first level takes the first entry.
constexpr std::array PiecesPerLevel{1, 2, 3, 3, 3, 4, 2, 3, 3};
constexpr int UnknownPiecesCount = 50;
constexpr int MostRetries = 3;

}  // namespace

int ExtraPiecePiecesCache::GetPiecesCountInLevel(int index) const {
    const int stored = _data->GetPiecesCountInLevel(index);
    return stored > 0 ? stored : UnknownPiecesCount;
}

int ExtraPiecePiecesCache::GetNextPiecesCount() const {
    // The remainder keeps the access in range even if the stored index comes from a longer list.
    return PiecesPerLevel[static_cast<size_t>(_data->Data().PiecesPerLevelIndex) % PiecesPerLevel.size()];
}

std::span<const ExtraPiece> ExtraPiecePiecesCache::GetExtraPieces() const {
    return _data->IsInProgress() ? _pieces : std::span<const ExtraPiece>();
}

// ---- Preparing ----

void ExtraPiecePiecesCache::PrepareNextDraggablePieces() {
    // Each pass starts a download, gives up, or replaces a missing level and looks again. A
    // replacement may unlock the current level, so the index and the conditions are read anew.
    while (_data->IsInProgress() && _state == PreparationState::NotPrepared && !_data->IsWon()) {
        const int index = _data->GetCurrentLevelIndex();
        if (index >= _data->Data().GetLevelsCount()) return;
        if (auto level = _downloads->GetLevelModelAtIndex(index)) return Download(std::move(level));
        if (!_appender->TryReloadLevelAtIndex(index)) return;
        // The stored ids belong to the level that was replaced, and must not be looked up in the
        // new one.
        _data->Data().ClearSelectedPieces();
        _data->Save();
    }
}

void ExtraPiecePiecesCache::ResetPreparationState() {
    _state = PreparationState::NotPrepared;
    _pieces.clear();
    _looks.clear();
    ++_generation;
}

void ExtraPiecePiecesCache::Download(std::shared_ptr<levels::LevelModel> level) {
    // Set before Execute, so that an answer that came at once would not have its state
    // overwritten.
    _state = PreparationState::Preparing;
    // An answer counts only if no reset came in between: a download started at generation 4 is
    // ignored once a reset has made it 5. The check of self comes first, before the cache is read.
    auto isCurrent = [self = Ref(this), generation = _generation] { return self && self->_generation == generation; };
    levels::DownloadLevelCommand().Execute(
        std::move(level),
        [this, isCurrent](const levels::LevelLoadedData& loaded) {
            if (isCurrent()) OnLoaded(loaded);
        },
        [this, isCurrent](const levels::LevelFailure&) {
            if (isCurrent()) OnLoadFailed();
        });
}

void ExtraPiecePiecesCache::OnLoaded(const levels::LevelLoadedData& level) {
    savedata::ExtraPiecesData& data = _data->Data();
    const auto content = ExtraPiecesGroupsParser::Parse(*level.LevelObject);
    const int total = static_cast<int>(content.Pieces.size());
    ExtraPieceLevelInfo info{level.Model->ContentMeta.Id, level.Model->ContentMeta.Crc};
    for (const game::PieceInfo* piece : content.Pieces) info.PieceIds.push_back(piece->Id());
    _data->CacheLevelInfo(std::move(info));

    bool hasChanged = data.GetPiecesInLevel(data.LevelIndex) != total;
    data.SetPiecesInLevelCount(data.LevelIndex, total);
    // A new version of the level may be smaller than what is collected. One more piece then unlocks it.
    const int count = std::clamp(total - _data->GetCompletedPiecesCountForCurrentLevel(), 1, GetNextPiecesCount());
    _pieces.clear();
    // A stored selection is used only if its size still fits. With 10 pieces in the level, 8 of
    // them collected and 3 next in line, count is 2, so a stored selection of 3 is replaced.
    if (std::ssize(data.GetSelectedPieces()) == count) _pieces = RestoreExtraPieces(content, data.GetSelectedPieces());
    // Only a collection clears the selection, so one of which nothing is left would stay for good.
    if (_pieces.empty()) {
        _pieces = SelectExtraPieces(content, level.Model->ContentMeta.Id, data.GetCompletedPieces(), count);
        std::vector<savedata::SelectedPieceData> selection;
        for (const ExtraPiece& piece : _pieces) selection.push_back({piece.ViewId, piece.Id});
        data.SelectPieces(std::move(selection));
        hasChanged = true;
    }
    if (hasChanged) _data->Save();
    _looks = CopyLooks(content, _pieces);
    _state = PreparationState::Prepared;
    // Gives later failures the full number of retries again.
    _retries = 0;
}

void ExtraPiecePiecesCache::OnLoadFailed() {
    _state = PreparationState::NotPrepared;
    // The first attempt and three retries have failed by then. The counter stays at 3, so a later
    // call gets a single attempt until one succeeds.
    if (_retries >= MostRetries) return;
    ++_retries;
    Tween::Call(0, this, &ExtraPiecePiecesCache::PrepareNextDraggablePieces)->SetUnscaled();
}

// ---- Collecting ----

void ExtraPiecePiecesCache::CompletePieces(const std::vector<std::string>& ids, float pieceFactor) {
    if (ids.empty()) return;
    savedata::ExtraPiecesData& data = _data->Data();
    const int count = static_cast<int>(ids.size());
    // 3 pieces at a factor of 1.5 make 4.5, rounded up to 5, so 2 are wanted as a bonus. If only 1
    // more is missing, the bonus is 1. A factor below 1 gives a negative number, which ends as 0.
    const int wantedBonus = static_cast<int>(std::ceil(static_cast<float>(count) * pieceFactor)) - count;
    // Has to be worked out before AddCompletedPieces, which changes the number of collected
    // pieces.
    const int room = GetPiecesCountInLevel(data.LevelIndex) - count - _data->GetCompletedPiecesCountForCurrentLevel();
    const int bonus = std::max(std::min(wantedBonus, room), 0);
    _lastCollection = {count + bonus, bonus, _data->AddCompletedPieces(ids, bonus)};

    data.ClearSelectedPieces();
    // Runs from 0 to 8 and goes on with 1: after 8 the remainder is 0, which max lifts to 1.
    data.PiecesPerLevelIndex = std::max((data.PiecesPerLevelIndex + 1) % static_cast<int>(PiecesPerLevel.size()), 1);
    _data->Save();
    ResetPreparationState();
}

}  // namespace vellicor::retention
