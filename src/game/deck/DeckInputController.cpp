/*
 * Follows one finger or the mouse from touch to release and steers the piece under it. Each update
 * first tries to take hold, then moves the held piece, and lets go once the finger is up. While
 * the piece waits in the deck or lies free on the field, the window decides whether the movement
 * pulls it out; once dragged, it is moved and the hovers hear of its position. Every way of ending
 * a touch, including lost focus, a turned screen or disabled input, runs through DetachPiece.
 */
#include "game/deck/DeckInputController.h"

#include <algorithm>

#include "app/common/OptionalService.h"
#include "engine/drawing/Camera.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "game/deck/DeckBase.h"
#include "game/deck/ISoftPieces.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {

namespace {

PlaceOnReleaseWrapper& PlaceOnRelease() {
    return app::OptionalService<PlaceOnReleaseWrapper>();
}

}  // namespace

void DeckInputController::Init(IGameWindowView& gameWindowView, std::vector<std::shared_ptr<IPieceHover>> hovers) {
    _gameWindowView = &gameWindowView;
    _pieceHovers = std::move(hovers);
    for (const auto& hover : _pieceHovers) hover->Subscribe();
}

void DeckInputController::OnCreated() {
    // Gaining focus lets go just as losing it does, because the handler ignores the value.
    App().FocusChanged.Add(this, &DeckInputController::OnFocusChanged);
    App().PauseChanged.Add(this, &DeckInputController::OnFocusChanged);
}

void DeckInputController::OnDestroyed() {
    // The list is emptied before the hovers are told, so none is unsubscribed twice.
    for (const auto& hover : std::exchange(_pieceHovers, {})) hover->Unsubscribe();
    DeckInputDisableReasons::Get() = {};
}

void DeckInputController::OnUpdate() {
    if (!IsEnabled()) {
        // Input that is disabled during a drag releases the piece at once, as if the finger had
        // been lifted.
        DetachPiece();
        return;
    }
    if (!_isHolding && App().GetInput().PointerWentDown()) TryToAttachPiece();
    // Not an else: a piece taken in this frame is processed in the same one.
    if (_isHolding) ProcessAttachedPiece();
}

// ---- The finger ----

Vec2 DeckInputController::FingerPosition() {
    if (App().Device().Width == 0) return _fingerPosition;  // minimised, with a piece in hand
    const Input& input = App().GetInput();
    const Touch* touch = input.FindTouch(_attachedFinger);
    // The position is stored for frames in which the screen has no width. Without a matching
    // touch, the pointer stands in, which is how a mouse works here.
    return _fingerPosition = Camera::Main()->ScreenToWorld(touch ? touch->Position : input.PointerPosition()).XY();
}

bool DeckInputController::IsFingerUp() const {
    const Input& input = App().GetInput();
    const Touch* touch = input.FindTouch(_attachedFinger);
    // A finger that is no longer listed counts as up only when the pointer is up too.
    if (!touch) return !input.PointerIsDown();
    return touch->Phase == TouchPhase::Ended || touch->Phase == TouchPhase::Canceled;
}

// ---- Taking hold ----

DraggablePiece* DeckInputController::FindPieceAt(Vec2 position) {
    DraggablePiece* flying = nullptr;
    for (BoxCollider* collider : BoxCollider::AllAt(position)) {
        auto* piece = collider->Get<DraggablePiece>();
        if (!piece) continue;
        // A piece at rest wins at once, even below a returning one. The first returning piece is
        // kept in case nothing else is hit.
        if (piece->State != DraggablePieceState::ReturningToDeck) return piece;
        if (!flying) flying = piece;
    }
    return flying;
}

void DeckInputController::TryToAttachPiece() {
    if (!_gameWindowView || _gameWindowView->Deck()->IsLocked()) return;
    const std::vector<Touch>& touches = App().GetInput().Touches();
    auto began = std::ranges::find(touches, TouchPhase::Began, &Touch::Phase);
    // The finger has to be known before FingerPosition is called, which looks the touch up by it.
    // With no touch that has just begun, NoFinger selects the pointer.
    _attachedFinger = began == touches.end() ? NoFinger : began->Finger;
    _attachPosition = FingerPosition();
    _attachedPiece = FindPieceAt(_attachPosition);
    _isHolding = _attachedPiece != nullptr;
    if (!_isHolding) _attachedFinger = NoFinger;
}

// ---- Holding ----

void DeckInputController::ProcessAttachedPiece() {
    if (_attachedPiece) {
        UpdateHovers(FingerPosition());
        UpdatePieceState();
    }
    // Release is checked after the movement, so the last position still counts. Holding is tested
    // again because UpdatePieceState may already have let go; a piece that vanished in the hand
    // ends the hold as well.
    if (_isHolding && (!_attachedPiece || IsFingerUp())) DetachPiece();
}

void DeckInputController::UpdateHovers(Vec2 position) {
    for (const auto& hover : _pieceHovers) {
        // Checked anew for each hover, so the rest are skipped if one of them ends the drag.
        if (_attachedPiece && _attachedPiece->IsDragged()) hover->OnDragOverArea(*_attachedPiece, position);
    }
}

void DeckInputController::UpdatePieceState() {
    if (!_attachedPiece) return;
    const Vec2 position = FingerPosition();
    const DraggablePieceState state = _attachedPiece->State;
    if (state == DraggablePieceState::InDeck || state == DraggablePieceState::FreeOnField) {
        // Records where the piece starts, so that one just pulled out of the deck isn't taken for
        // one that came back.
        _pieceWasOverDeck = state == DraggablePieceState::InDeck;
        if (_gameWindowView->TryToExtractPieceFromDeck(position, _attachPosition, *_attachedPiece)) {
            // The first call keeps the height at which the touch began and only follows the finger
            // sideways; the second reports the true position.
            UpdateHovers({position.x, _attachPosition.y});  // its gap in the deck
            UpdateHovers(position);
        }
    }
    // Already in the frame in which it leaves the deck: the finger may have lifted, too.
    if (!_attachedPiece || !_attachedPiece->IsDragged()) return;
    PlaceOnRelease().DragPiece(*_attachedPiece, position);
    TryReturnPieceToDeckOnDrag();
}

// Where pieces may lie on the board, one that is brought back over the deck goes there by itself.
void DeckInputController::TryReturnPieceToDeckOnDrag() {
    if (!_attachedPiece || !_attachedPiece->IsDragged() || !PlaceOnRelease().PlacesOnDrag()) return;
    if (!app::OptionalService<ISoftPieces>().IsFreeplaceEnabled()) return;
    bool isOver = _gameWindowView->Deck()->ContainsWorldPosition(_attachedPiece->GetNode()->WorldPosition());
    // Only a change acts. A piece from the deck starts with true and stays held while above it;
    // leaving stores false, and coming back finds true against false and lets go.
    if (isOver == std::exchange(_pieceWasOverDeck, isOver)) return;
    if (isOver) DetachPiece();
}

// ---- Letting go ----

void DeckInputController::DetachPiece() {
    if (!_isHolding) return;
    // Read before the finger is forgotten, or the pointer's position would be used instead of the
    // touch's.
    Vec2 position = FingerPosition();
    // The hold is cleared before anyone is told, so a call that leads back here returns at the
    // first line. The local reference keeps track of the piece, which may be gone after the
    // matching and is therefore tested again at the end.
    Ref<DraggablePiece> piece = std::exchange(_attachedPiece, nullptr);
    _isHolding = false;
    _attachedFinger = NoFinger;
    if (piece && piece->IsDragged()) PlaceOnRelease().TryMatchOnRelease(*piece, position);
    // The deck hears of the release even when the piece is gone, or its touch would stay open.
    if (_gameWindowView && _gameWindowView->Deck()) _gameWindowView->Deck()->OnTouchUp();
    if (piece) piece->OnTouchUp();
}

}  // namespace vellicor::game
