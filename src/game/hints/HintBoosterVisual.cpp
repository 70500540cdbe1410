/*
 * Runs one hint on the board from start to stop. Starting subscribes to the events, asks for a
 * piece, locks the deck on it and sets off a delayed hand. A piece that is taken or goes back to
 * the deck doesn't end the hint here: it calls the callback from the start data, and the cleaning
 * up waits for OnStopUse. The handlers and the delayed callback all go by _pieceInUse, so it has
 * to be set and cleared in step with the hint.
 */
#include "game/hints/HintBoosterVisual.h"

#include "app/common/EDebugUtils.h"
#include "engine/tween/Sequence.h"
#include "game/deck/DeckBase.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowOrientationController.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {

namespace {

constexpr float DelayOfHand = 0.3f;  // until the deck has scrolled

}  // namespace

HintBoosterVisual::HintBoosterVisual(const HintBoosterData& data)
    : _gameEvents(data.GameEvents), _hand(data.View->Hand()), _pieceEvents(data.PieceEvents), _view(data.View) {
    if (_hand) _hand->Hide();
}

void HintBoosterVisual::Dispose() {
    Unsubscribe();
    KillAnimations();
}

void HintBoosterVisual::Subscribe() {
    _pieceEvents->PieceOccupyInDeckEvent.Add(this, &HintBoosterVisual::OnPieceOccupy);
    _pieceEvents->GetPieceEvent.Add(this, &HintBoosterVisual::OnPieceTaken);
    _pieceEvents->PieceStartReturnToDeck.Add(this, &HintBoosterVisual::OnPieceReturns);
    if (auto* orientation = _view->OrientationController()) {
        orientation->OnFullyChanged.Add(this, &HintBoosterVisual::OnOrientationChanged);
    }
}

// Also gives back the scroll lock taken in OnStartUse, so that disposing in the middle of a hint
// doesn't leave the deck locked. The view is checked first, as it is needed only for the deck and
// the orientation.
void HintBoosterVisual::Unsubscribe() {
    _pieceEvents->PieceOccupyInDeckEvent.Remove(this, &HintBoosterVisual::OnPieceOccupy);
    _pieceEvents->GetPieceEvent.Remove(this, &HintBoosterVisual::OnPieceTaken);
    _pieceEvents->PieceStartReturnToDeck.Remove(this, &HintBoosterVisual::OnPieceReturns);
    if (!_view) return;
    if (DeckBase* deck = _view->Deck()) deck->SetScrollLocked(false);
    if (auto* orientation = _view->OrientationController()) {
        orientation->OnFullyChanged.Remove(this, &HintBoosterVisual::OnOrientationChanged);
    }
}

void HintBoosterVisual::OnStartUse(HintVisualUseData* data) {
    _requestStop = data ? data->RequestStop : nullptr;
    Subscribe();
    DraggablePiece* piece = data && data->SelectPiece ? data->SelectPiece() : nullptr;
    // Set before the deck scrolls, so that OnPieceOccupy can already recognise the piece if the
    // event comes during the scroll.
    _pieceInUse = piece;
    if (piece) {
        _gameEvents->StartHintUse(piece);
        _view->Deck()->ScrollTo(*piece);
        _view->Deck()->SetScrollLocked(true);
        // Otherwise the hand waits for OnPieceOccupy, which starts it when the event names this
        // same piece.
        if (!piece->IsMovedInScroll()) Animate(*piece);
    } else {
        app::EDebugUtils::LogToLocalAndAnalytics(
            "hint", "no_visual", "visual was not shown as no piece to show visual found; btw hint was used",
            app::GameHandledReasonClient::invalid_usage);
    }
    // Called even when no piece was found, so that the caller isn't left waiting.
    if (data && data->OnComplete) data->OnComplete();
}

void HintBoosterVisual::OnStopUse(HintVisualUseData* data) {
    Unsubscribe();
    KillAnimations();
    _pieceInUse = nullptr;
    // Raised whether or not a piece was found, so listeners can get an end without a start.
    _gameEvents->EndHintUse();
    if (data && data->OnComplete) data->OnComplete();
}

void HintBoosterVisual::RequestStop() {
    // Runs a copy, which stays alive even if the call replaces _requestStop or destroys this
    // visual.
    if (const auto requestStop = _requestStop) requestStop();
}

void HintBoosterVisual::OnPieceOccupy(DraggablePiece* piece) {
    if (piece && _pieceInUse == piece) Animate(*piece);
}

// Scrolls to the piece again and starts the hand over, delay included. Does nothing when no hint
// is on.
void HintBoosterVisual::OnOrientationChanged() {
    DraggablePiece* piece = _pieceInUse.Get();
    if (!piece) return;
    _view->Deck()->ScrollTo(*piece);
    Animate(*piece);
}

void HintBoosterVisual::Animate(DraggablePiece& piece) {
    // Ends the former sequence first; otherwise two of them could start the hand one after the
    // other.
    KillAnimations();
    if (!_hand) return;
    _animationSequence = Sequence::Make()
                             ->AppendInterval(DelayOfHand)
                             ->AppendCallback(this,
                                              [this] {
                                                  // Checked again, because the piece or the hand may
                                                  // have gone during the delay.
                                                  if (_pieceInUse && _hand) _hand->PlayDragLoop(*_pieceInUse);
                                              })
                             ->SetLink(_hand);
}

void HintBoosterVisual::KillAnimations() {
    // The field is emptied before the kill, so calling this again, or with nothing running, does
    // no harm.
    SafeKill(std::exchange(_animationSequence, nullptr));
    if (_hand) _hand->Leave();
}

}  // namespace vellicor::game
