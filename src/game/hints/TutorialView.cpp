/*
 * Points a hand at the next piece to place in the tutorial level. _lastPiece holds the piece to
 * point at, and Animate is the one place that starts the wait for it, always stopping the former
 * hand first. After the wait it raises an event, gives the deck time to scroll, and then shows the
 * hand. OnCreated has to come before OnStarted, which uses the services fetched there.
 */
#include "game/hints/TutorialView.h"

#include <algorithm>

#include "core/di/ProjectContext.h"
#include "engine/tween/Sequence.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "levels/model/MainModel.h"
#include "platform/config/IConfigController.h"

namespace vellicor::game {

namespace {

constexpr const char* DelayKey = "tutorial_hint_delay";
constexpr int DefaultDelay = 2;
constexpr float DelayOfDeck = 0.3f;  // which scrolls to the piece meanwhile

}  // namespace

void TutorialView::OnCreated() {
    _mainModel = ProjectContext::GetInstance<levels::MainModel>();
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    _gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    _config = ProjectContext::GetInstance<platform::IConfigController>();
    if (_hand) _hand->Hide();
}

void TutorialView::Initialize(LevelPlay& level) {
    _levelData = level.GetLevelData();
}

void TutorialView::OnStarted() {
    // In other levels nothing is subscribed, so the events never bring up the hand.
    if (!_mainModel->CurrentLevelModel->Data->IsTutorial()) return;
    const int delay = _config->GetConfigValue(DelayKey, DefaultDelay);
    // A configured 0 or less falls back to 2, while 5 stays 5.
    _tutorialHandDelay = static_cast<float>(delay < 1 ? DefaultDelay : delay);
    _pieceEvents->GetPieceEvent.Add(this, &TutorialView::OnPieceTouched);
    _pieceEvents->PieceReturnToDeckEvent.Add(this, &TutorialView::OnPieceSettled);
    _pieceEvents->ShowGroupEvent.Add(this, &TutorialView::OnGroupShown);
    _gameEvents->OnMatchPiece.Add(this, &TutorialView::OnPieceSettled);
    _gameEvents->OnHintUseStarted.Add(this, &TutorialView::OnPieceTouched);
    _gameEvents->DeckScrolledByUser.Add(this, &TutorialView::OnDeckScrolled);
}

void TutorialView::OnDeckScrolled() {
    // Scrolling the deck starts the whole wait again.
    if (_lastPiece) Animate();
}

void TutorialView::PointAtNextPiece() {
    auto group = _levelData ? _levelData->Groups()->CurrentLevelGroup() : nullptr;
    // Without level data, a group or pieces left in it this becomes null, and Animate then only
    // stops the hand.
    _lastPiece = group && !group->DraggablePieces.empty() ? group->DraggablePieces.front() : nullptr;
    Animate();
}

// The last one may still fly back to the deck when the player has the next in hand.
bool TutorialView::IsPieceHeld() const {
    // Looks through all the pieces, not just _lastPiece, so one in the player's hand keeps the
    // tutorial hand away whichever it is.
    return std::ranges::any_of(_levelData->Groups()->GetAllDraggablePieces(),
                               [](const Ref<DraggablePiece>& piece) { return piece && piece->IsDragged(); });
}

void TutorialView::Animate() {
    StopHandAnimation();
    // _lastPiece is tested first because IsPieceHeld uses _levelData unchecked, and
    // PointAtNextPiece finds a piece only when there is level data.
    if (!_lastPiece || IsPieceHeld() || _mainModel->CurrentLevelModel->Data->IsFirstComplete) return;
    // With a delay of 2 the event goes out at 2 and the hand appears at 2.3. The event comes first
    // so that the deck can bring the piece into view.
    _animationSequence = Sequence::Make()
                             ->AppendInterval(_tutorialHandDelay)
                             ->AppendCallback(this, [this] { _gameEvents->OnTutorialHandShown(_lastPiece.Get()); })
                             ->AppendInterval(DelayOfDeck)
                             ->AppendCallback(this, &TutorialView::ShowHand)
                             ->SetLink(this);
}

void TutorialView::ShowHand() {
    // The piece is looked up anew, as it may have gone during the wait.
    if (DraggablePiece* piece = _lastPiece.Get(); piece && _hand) _hand->PlayDragLoop(*piece);
}

void TutorialView::StopHandAnimation() {
    // Emptying the field first lets this run safely when no sequence is left.
    SafeKill(std::exchange(_animationSequence, nullptr));
    if (_hand) _hand->Leave();
}

}  // namespace vellicor::game
