/*
 * Decides whether a placement earns praise and keeps the counts behind that decision. Events of
 * pieces and hints feed the list of failed pieces and count down a buffer of matches, while
 * IsBestMove only reads this state. The caller reports a praise through OnBestMoveShown, which
 * starts the delay before the next one.
 */
#include "game/pieces/BestMoveGameplayModifier.h"

#include <algorithm>

#include "core/time/ETime.h"
#include "engine/Application.h"
#include "game/board/LevelData.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

namespace {
constexpr double PauseOfANewSession = 10;  // seconds
}

void BestMoveGameplayModifier::OnInitialize() {
    // Has to precede the reset below, which clears the list of whichever level is current.
    _dataController->SetCurrentLevel(LevelModelData->OrvilId);
    _wasShownInLevel = false;
    _lastShownTime.reset();
    _remainingBuffer = _params.BufferThreshold;
    if (LevelModelData->Progress() <= 0) {
        _dataController->ResetCurrentLevel();
    } else {
        const int placed = static_cast<int>(LevelModelData->IdsOfMatchedPieces().size());
        // Pieces matched earlier count towards the buffer: with a threshold of 5 and 3 pieces
        // placed, 2 are left; with 7 placed it stays at 0.
        _remainingBuffer = std::max(0, _params.BufferThreshold - placed);
    }
}

void BestMoveGameplayModifier::Subscribe() {
    PieceEvents->PieceStartReturnToDeck.Add(this, &BestMoveGameplayModifier::OnStartReturnToDeck);
    PieceEvents->PieceMatched.Add(this, &BestMoveGameplayModifier::OnPieceMatched);
    GameEvents->OnHintUseStarted.Add(this, &BestMoveGameplayModifier::OnHintUseStarted);
    GameEvents->OnLevelComplete.Add(this, &BestMoveGameplayModifier::OnLevelComplete);
    App().PauseChanged.Add(this, &BestMoveGameplayModifier::OnPauseChanged);
}

void BestMoveGameplayModifier::UnSubscribe() {
    if (!PieceEvents) return;  // the level has ended
    PieceEvents->PieceStartReturnToDeck.Remove(this, &BestMoveGameplayModifier::OnStartReturnToDeck);
    PieceEvents->PieceMatched.Remove(this, &BestMoveGameplayModifier::OnPieceMatched);
    GameEvents->OnHintUseStarted.Remove(this, &BestMoveGameplayModifier::OnHintUseStarted);
    GameEvents->OnLevelComplete.Remove(this, &BestMoveGameplayModifier::OnLevelComplete);
    App().PauseChanged.Remove(this, &BestMoveGameplayModifier::OnPauseChanged);
}

double BestMoveGameplayModifier::SecSinceLastShow() const {
    // The -1 is no real duration, so IsBestMove looks at _lastShownTime before it compares with
    // the delay.
    return _lastShownTime ? (core::ETime::Now() - *_lastShownTime).TotalSeconds() : -1;
}

bool BestMoveGameplayModifier::IsLastOfItsGroup(DraggablePiece& piece) const {
    // True when some current group is down to this single piece.
    return std::ranges::any_of(*LevelData->Groups()->CurrentLevelGroups, [&](const auto& group) {
        return group->DraggablePieces.size() == 1 && group->DraggablePieces.front() == &piece;
    });
}

bool BestMoveGameplayModifier::IsBestMove(DraggablePiece& piece) {
    if (_params.Enabled != 1 || !LevelModelData || LevelModelData->IsTutorial()) return false;
    if (_dataController->IsPieceFailed(piece.PieceId()) || IsLastOfItsGroup(piece)) return false;
    // The buffer only holds back the first praise. Once one was shown, the delay alone spaces the
    // others, until a long pause clears the flag.
    if (!_wasShownInLevel && _remainingBuffer > 0) return false;
    return !_lastShownTime || SecSinceLastShow() >= _params.DelaySec;
}

void BestMoveGameplayModifier::OnBestMoveShown() {
    _lastShownTime = core::ETime::Now();
    _wasShownInLevel = true;
}

void BestMoveGameplayModifier::OnStartReturnToDeck(PieceStartReturnToDeckArgs args) {
    // OnTouchUp raises this event also for a piece that stays on the field, so any release without
    // a match counts as a failed try.
    _dataController->AddFailedPiece(args.Piece->PieceId());
}

void BestMoveGameplayModifier::OnHintUseStarted(DraggablePiece* piece) {
    if (piece) _dataController->AddFailedPiece(piece->PieceId());
}

void BestMoveGameplayModifier::OnPieceMatched(DraggablePiece*) {
    if (_remainingBuffer > 0) --_remainingBuffer;
}

void BestMoveGameplayModifier::OnLevelComplete(levels::LevelModel*, bool) {
    // After this the level has no list, and further additions for it do nothing until it is set as
    // current again.
    _dataController->RemoveLevel(LevelModelData->OrvilId);
}

// After a longer pause the player begins anew.
void BestMoveGameplayModifier::OnPauseChanged(bool isPaused) {
    if (isPaused) {
        _pauseStartTime = core::ETime::Now();
    } else if ((core::ETime::Now() - _pauseStartTime).TotalSeconds() >= PauseOfANewSession) {
        _wasShownInLevel = false;
        // The full threshold applies again, however many pieces are already placed. _lastShownTime
        // is kept, so the delay since the last praise must still have passed.
        _remainingBuffer = _params.BufferThreshold;
    }
}

}  // namespace vellicor::game
