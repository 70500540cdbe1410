/*
 * Runs the scrolling row of pieces: it configures the scroll view from the deck's parameters and
 * hands layout, insertion and removal to a position controller. OnCreated has to come first, as it
 * finds the services and makes that controller; Initialize then stores the level data that
 * OnLevelShown shuffles into an order. Scroll events arrive in OnScroll, which tells the
 * controller how far the content moved and, while the pointer is down, how far the pointer did.
 * Automatic scrolls share one tween and one callback, so starting one ends the one before.
 */
#include "game/deck/StandardDeck.h"

#include <algorithm>

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "engine/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/tween/Tween.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckPieceScale.h"
#include "game/deck/DeckSortAlgorithm.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/deck/IDeckParams.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/pieces/PieceDragOffset.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

namespace {
constexpr float ScrollSeconds = 0.3f;
}

void StandardDeck::OnCreated() {
    _mainModel = ProjectContext::GetInstance<levels::MainModel>();
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    _gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    _sortAlgorithm = std::make_shared<DeckSortAlgorithmDefault>();

    IDeckParamsController& params = app::OptionalService<IDeckParams>().Controller();
    _scrollRect->SetDecelerationRate(params.Friction());
    _scrollRect->SetMovement(params.Bounce() ? ScrollMovement::Elastic : ScrollMovement::Clamped);
    _scrollRect->SetElasticity(params.BouncePower());
    _positionController = CreatePositionController();
}

// An override has to call this one too, because it is what sets `_layoutProvider`, which
// GetPiecesCountScrollViewFits and GetRandomVisibleScrollTargetPosition read without a check.
std::shared_ptr<IPiecePositionController> StandardDeck::CreatePositionController() {
    IDeckParams& params = app::OptionalService<IDeckParams>();
    _layoutProvider = params.GetDeckLayoutProvider(CurrentLevel());
    return params.Controller().GetPiecePositionController(
        _layoutProvider, std::make_shared<DefaultPieceScale>(_layoutProvider), _scrollRect.Get(),
        std::make_shared<PieceDragOffsetDefault>(), CurrentLevel().Data->IsTutorial());
}

void StandardDeck::OnStarted() {
    _scrollRect->Scrolled.Add(this, &StandardDeck::OnScroll);
    _pieceEvents->PieceMatched.Add(this, &StandardDeck::OnPieceMatched);
    _gameEvents->TutorialHandShown.Add(this, &StandardDeck::OnTutorialHandShown);
}

void StandardDeck::OnDestroyed() {
    if (_pieceEvents) _pieceEvents->PieceMatched.Remove(this, &StandardDeck::OnPieceMatched);
    if (_gameEvents) _gameEvents->TutorialHandShown.Remove(this, &StandardDeck::OnTutorialHandShown);
    if (!_positionController) return;
    // PiecePositionControllerDefault lets go of its PieceEvents in UnInitialize, so Unsubscribe
    // goes first, while they are still set.
    _positionController->Unsubscribe();
    _positionController->UnInitialize();
}

levels::LevelModel& StandardDeck::CurrentLevel() const {
    return *_mainModel->CurrentLevelModel;
}

void StandardDeck::Initialize(LevelPlay& level) {
    _levelData = level.GetLevelData();
    _positionController->Subscribe();
}

void StandardDeck::OnLevelShown(Action onDraggablePiecesSpawned) {
    levels::LevelModel& level = CurrentLevel();
    // A level counts as new until its first piece is matched, even if it has been opened before.
    bool isNew = level.Data->IdsOfMatchedPieces().empty();
    DeckOrder order = isNew ? _sortAlgorithm->ShuffleForNewGame(*_levelData->Groups(), level)
                            : _sortAlgorithm->ShuffleForContinue(*_levelData->Groups(), level);
    _positionController->Init(order);
    _positionController->SpawnPieces(order, *_pieceEvents, std::move(onDraggablePiecesSpawned));
}

// ---- Pieces ----

const DraggablePieces& StandardDeck::CurrentPieces() {
    return _positionController->CurrentPieces();
}

// The scroll view stays disabled until OnTouchUp, and IsLocked returns true for that time.
// Momentum is stopped first so that the row rests while the piece is out.
void StandardDeck::OnOutOfScroll(DraggablePiece& piece) {
    if (_scrollRect) {
        _scrollRect->StopMovement();
        _scrollRect->SetEnabled(false);
    }
    _positionController->Remove(piece);
}

bool StandardDeck::NeedToExtractPiece(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) {
    return _positionController->NeedToExtractPiece(currentPosition, attachPosition, piece);
}

void StandardDeck::OverrideOutOfDeckIndex(int index) {
    _positionController->OverrideOutOfDeckIndex(index);
}

void StandardDeck::AddEmptySpace(const DeckEmptySpace& emptySpace) {
    _positionController->AddEmptySpace(emptySpace);
}

void StandardDeck::RemoveEmptySpace(const DeckEmptySpace& emptySpace) {
    _positionController->RemoveEmptySpace(emptySpace);
}

// There is an index for any position, so this does not refuse one. The point is taken in the
// content's space: after the row has scrolled, the same world position gives a different point.
bool StandardDeck::TryGetEmptySpaceForPosition(Vec3 worldPosition, DeckEmptySpace& emptySpace) {
    Vec2 point = ScrollContent()->GetNode()->ToLocal(worldPosition).XY();
    emptySpace = {_positionController->GetItemIndexByPosition(point), point, 0};
    return true;
}

void StandardDeck::Reorder(const DraggablePieces& newOrder) {
    // The controller gets its own copy, so later changes to the caller's list do not reach the
    // row.
    _positionController->Reorder(std::make_shared<DraggablePieces>(newOrder));
}

void StandardDeck::AnimateMove() {
    _positionController->AnimateMove();
}

void StandardDeck::OnEarlyOrientationChanged() {
    _positionController->OnEarlyOrientationChanged();
}

void StandardDeck::OnOrientationChanged() {
    _positionController->OnOrientationChanged();
    _scrollRect->StopMovement();
}

void StandardDeck::OnPieceMatched(DraggablePiece*) {
    _positionController->OnPieceMatched();
}

DraggablePieces StandardDeck::GetVisiblePieces() {
    return CollectPiecesInViewport(*_scrollRect->Viewport(), CurrentPieces(), true);
}

DraggablePieces StandardDeck::GetPartiallyVisiblePieces() {
    return CollectPiecesInViewport(*_scrollRect->Viewport(), CurrentPieces(), false);
}

int StandardDeck::GetPiecesCountScrollViewFits() {
    // Rounds down and counts a spacing for each cell, the last one too: a view 1100 wide with
    // cells of 180 and a spacing of 20 gives 1100 / 200 = 5.5, so 5.
    return static_cast<int>(GetScrollViewWidth() /
                            (_layoutProvider->GetCellHorizontalSize() + _layoutProvider->GetSpacingX()));
}

// ---- Scrolling to a piece ----

Vec2 StandardDeck::ScrollPositionFor(DraggablePiece& piece, float place) {
    // The content may move left by the part that does not fit, and no further. With content 2000
    // wide, a view of 800 and the viewport at 0, `hidden` is 1200; a piece at 900 wanted at 400
    // gives -500, which stays, while a piece at 100 gives 300, which becomes 0. The floor of 0
    // keeps the clamp's bounds in order when the content is narrower than the view.
    float hidden = std::max(ScrollContent()->Size().x - GetScrollViewWidth(), 0.0f);
    float x = place - _scrollRect->Viewport()->GetNode()->Position().x - piece.GetNode()->Position().x;
    return {std::clamp(x, -hidden, 0.0f), ScrollContent()->AnchoredPosition().y};
}

Vec2 StandardDeck::GetScrollTargetPosition(DraggablePiece& piece) {
    // A piece outside the row has no place to scroll to, so the answer is the present position and
    // a scroll there moves nothing.
    if (piece.State != DraggablePieceState::InDeck) return ScrollContent()->AnchoredPosition();
    return ScrollPositionFor(piece, GetScrollViewWidth() / 2);
}

Vec2 StandardDeck::GetRandomVisibleScrollTargetPosition(DraggablePiece& piece) {
    if (piece.State != DraggablePieceState::InDeck) return ScrollContent()->AnchoredPosition();
    float width = GetScrollViewWidth(), half = _layoutProvider->GetCellHorizontalSize() / 2;
    // Keeps the whole cell inside the view: with a width of 800 and a cell of 200 the centre falls
    // between 100 and 700. If the view is narrower than the cell, say 150, both bounds become 75
    // and the piece is centred.
    float low = std::min(half, width / 2), high = std::max(width - half, low);
    return ScrollPositionFor(piece, App().GetRandom().Range(low, high));
}

void StandardDeck::ScrollTo(DraggablePiece& piece) {
    if (piece.State == DraggablePieceState::InDeck) ScrollToPosition(GetScrollTargetPosition(piece), {});
}

void StandardDeck::ScrollToPosition(Vec2 targetAnchoredPosition, Action onComplete) {
    // Momentum would pull the content against the tween, so it ends first. The earlier callback is
    // taken out before the new one is stored, and called last: if it starts a scroll itself, it
    // finds this one fully set up and can interrupt it.
    StopScrollMomentum();
    const Action overtaken = InterruptScrolling();
    _onScrolled = std::move(onComplete);
    _scrolling = Tween::AnchoredTo(ScrollContent(), targetAnchoredPosition, ScrollSeconds);
    // The field is emptied before the call, so a callback that starts another scroll can store its
    // own without losing it.
    _scrolling->OnComplete(this, [this] { Call(std::exchange(_onScrolled, {})); });
    Call(overtaken);
}

// The caller of an interrupted scroll still waits for its callback, which this returns.
Action StandardDeck::InterruptScrolling() {
    // Asked before the kill, which would end the tween and make the answer false.
    const bool isScrolling = _scrolling && _scrolling->IsActive();
    SafeKill(std::exchange(_scrolling, nullptr));
    const Action onScrolled = std::exchange(_onScrolled, {});
    return isScrolling ? onScrolled : Action();
}

void StandardDeck::OnTutorialHandShown(DraggablePiece* piece) {
    if (piece) ScrollTo(*piece);
}

// ---- Being scrolled ----

void StandardDeck::OnScroll(Vec2) {
    // A finger takes over from an automatic scroll. It must not on a locked deck, which it could not scroll itself.
    const bool isLocked = !_scrollRect->Horizontal() && !_scrollRect->Vertical();
    if (_scrollRect->IsDragging() && !isLocked) Call(InterruptScrolling());
    _gameEvents->OnDeckMoved();
    Vec2 position = ScrollContent()->AnchoredPosition();
    // The first event has nothing to compare with, so it counts as no movement.
    Vec2 moved = position - _scrollPosition.value_or(position);
    _scrollPosition = position;
    Vec3 viewport = _scrollRect->Viewport()->GetNode()->WorldPosition();
    _positionController->OnScroll(moved, ScrollContent()->GetNode()->ToLocal(viewport).XY());
    TellOfManualScroll();
}

// Runs on each scroll event, automatic ones included, and goes on only while the pointer is down.
// Positions are compared within one stay in the viewport: from 100 to 130 is a move of 30, but a
// pointer that leaves and is next seen at 300 starts again with 0.
void StandardDeck::TellOfManualScroll() {
    const Input& input = App().GetInput();
    if (!input.PointerIsDown()) {
        _pointerPosition.reset();
        return;
    }
    Rectangle& viewport = *_scrollRect->Viewport();
    Vec2 point = viewport.GetNode()->ToLocal(Camera::Main()->ScreenToWorld(input.PointerPosition())).XY();
    if (viewport.Local().Contains(point)) {
        Vec2 moved = point - _pointerPosition.value_or(point);
        _pointerPosition = point;
        _positionController->OnManualScroll(moved, point);
    } else {
        _pointerPosition.reset();
    }

    _mainModel->IsDeckSwiped = true;
    // The exchange returns the old value, so the swipe is sent once in this deck's life, while the
    // event below goes out each time.
    if (!std::exchange(_isSwiped, true)) {
        app::OptionalService<app::IPieceEventsSender>().SendSwipeDeck(CurrentLevel());
    }
    _gameEvents->OnDeckScrolledByUser();
}

}  // namespace vellicor::game
