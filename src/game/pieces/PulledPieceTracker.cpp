/*
 * Follows pieces from the moment they are taken up until they go back to the deck, and passes the
 * outcome to analytics. OnPiecePulled remembers a piece taken from the field, and the handlers of
 * the two deck events use that and the piece's state to tell a failed match from a plain return.
 * Returns are noticed only between Subscribe and Unsubscribe.
 */
#include "game/pieces/PulledPieceTracker.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "core/time/ETime.h"
#include "game/deck/ISoftPieces.h"
#include "game/events/PieceEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

using app::OptionalService;

PulledPieceTracker::PulledPieceTracker(levels::MainModel& mainModel, PieceEvents& pieceEvents)
    : _mainModel(&mainModel), _pieceEvents(&pieceEvents) {}

void PulledPieceTracker::Subscribe() {
    _pieceEvents->PieceReturnToDeckEvent.Add(this, &PulledPieceTracker::OnReturnedToDeck);
    _pieceEvents->PieceStartReturnToDeck.Add(this, &PulledPieceTracker::OnStartReturnToDeck);
}

void PulledPieceTracker::Unsubscribe() {
    _pieceEvents->PieceReturnToDeckEvent.Remove(this, &PulledPieceTracker::OnReturnedToDeck);
    _pieceEvents->PieceStartReturnToDeck.Remove(this, &PulledPieceTracker::OnStartReturnToDeck);
}

void PulledPieceTracker::OnPiecePulled(DraggablePiece& piece, bool pulledFromDeck) {
    // A pull from the deck also clears the piece remembered before, so OnReturnedToDeck compares
    // with the latest pull only.
    _piecePulledFromField = pulledFromDeck ? nullptr : &piece;
    if (!pulledFromDeck) return;
    piece.LastTimePulled = core::ETime::Now();
    OptionalService<app::IPieceEventsSender>().SendPiecePulled(*_mainModel->CurrentLevelModel, piece.PieceId());
}

void PulledPieceTracker::OnStartReturnToDeck(PieceStartReturnToDeckArgs args) {
    if (args.Piece->State == DraggablePieceState::FreeOnField) ReportFailedMatch(*args.Piece);
}

void PulledPieceTracker::OnReturnedToDeck(DraggablePiece* piece) {
    // This branch counts no failed match. The reference is cleared first, so the same pull can't
    // be matched twice.
    if (_piecePulledFromField == piece) {
        _piecePulledFromField = nullptr;
        OptionalService<ISoftPieces>().OnPieceReturnedFromField(piece->PieceId());
    } else {
        ReportFailedMatch(*piece);
    }
}

void PulledPieceTracker::ReportFailedMatch(DraggablePiece& piece) {
    ++_mainModel->MatchFailedCount;
    // This class sets LastTimePulled on pulls from the deck only, so moving the piece about on the
    // field doesn't restart the time.
    const auto seconds = static_cast<float>((core::ETime::Now() - piece.LastTimePulled).TotalSeconds());
    OptionalService<app::IPieceEventsSender>().SendMatchFailed(*_mainModel->CurrentLevelModel, piece.PieceId(),
                                                               seconds);
}

}  // namespace vellicor::game
