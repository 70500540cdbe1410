/*
 * Drives one use of a hint from Stage1 to Stage2 and back to None. OnStartUse plays the first
 * stage; its reveal goes to the tip controller, which calls back to show the entry point, and
 * RequestStage2 brings the piece into view and plays the second stage. Meanwhile piece, deck and
 * screen events can interrupt either stage. Waiting steps are plain flags that the delayed
 * callbacks check again, and Dispose clears them along with the subscriptions, tips, entry point
 * and stages.
 */
#include "variants/hints/soft/SoftHintOrchestratorVisualBase.h"

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "engine/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/Places.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckBase.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "variants/hints/soft/SoftHintAnalytics.h"

namespace vellicor::variants {

// ---- Start and end ----

void SoftHintOrchestratorVisualBase::OnStartUse(game::HintVisualUseData* use) {
    _pieceInUse = use && use->SelectPiece ? use->SelectPiece() : nullptr;
    if (_pieceInUse) {
        _data.GameEvents->StartHintUse(_pieceInUse.Get());
        _tips->OnHintUseStarted();
        // The stage is set before Play, because a first stage with nothing to move may call back
        // before Play returns.
        _stage = Stage::Stage1;
        _stage1WasInterrupted = false;
        _stage1->Play(*_pieceInUse, WhileAlive(this, [this] { OnStage1Revealed(true); }));
        Subscribe();
    }
    // Called at once, whether or not a piece was found; it does not wait for the stages to end.
    if (use) Call(use->OnComplete);
}

void SoftHintOrchestratorVisualBase::OnStopUse(game::HintVisualUseData* use) {
    Dispose();
    _stage = Stage::None;
    _pieceInUse = nullptr;
    _data.GameEvents->EndHintUse();
    if (use) Call(use->OnComplete);
}

void SoftHintOrchestratorVisualBase::Dispose() {
    Unsubscribe();
    _tips->OnHintEnded();
    // Subclasses give up their button here, while the flags below let the next use show it afresh.
    HideEntryPoint();
    _isEntryPointShown = _isEntryPointWaitingForRelease = false;
    _stage1->Stop();
    _stage2->Stop();
    _isStage2Pending = _isStage2Playing = false;
}

// ---- What the player does meanwhile ----

void SoftHintOrchestratorVisualBase::Subscribe() {
    using Self = SoftHintOrchestratorVisualBase;
    _data.PieceEvents->GetPieceEvent.Add(this, &Self::OnPieceTaken);
    _data.PieceEvents->PieceStartReturnToDeck.Add(this, &Self::OnPieceReleased);
    _data.PieceEvents->PieceFinishedReturningToDeck.Add(this, &Self::OnPieceReturned);
    _data.GameEvents->DeckScrolledByUser.Add(this, &Self::Interrupt);
    View().AbObjectsContainer()->ScreenTapped.Add(this, &Self::OnScreenTapped);
    View().AbObjectsContainer()->ScreenReleased.Add(this, &Self::OnScreenReleased);
}

void SoftHintOrchestratorVisualBase::Unsubscribe() {
    if (_data.PieceEvents) {
        _data.PieceEvents->GetPieceEvent.RemoveAll(this);
        _data.PieceEvents->PieceStartReturnToDeck.RemoveAll(this);
        _data.PieceEvents->PieceFinishedReturningToDeck.RemoveAll(this);
    }
    if (_data.GameEvents) _data.GameEvents->DeckScrolledByUser.RemoveAll(this);
    if (auto* objects = _data.View ? View().AbObjectsContainer() : nullptr) {
        objects->ScreenTapped.RemoveAll(this);
        objects->ScreenReleased.RemoveAll(this);
    }
}

void SoftHintOrchestratorVisualBase::OnPieceTaken(game::DraggablePiece* piece) {
    // The tip controller hears of the grab first, since Interrupt may complete the first stage on
    // the spot and so show its tip.
    _tips->OnPieceGrabbed(*piece);
    OnPieceInHand(true);
    Interrupt();
}

void SoftHintOrchestratorVisualBase::OnPieceReleased(game::PieceStartReturnToDeckArgs) {
    OnPieceInHand(false);
    _tips->OnPieceReleased();
}

// A tap on the hint button arrives through HandleTap.
void SoftHintOrchestratorVisualBase::OnScreenTapped(Vec2 pixel) {
    const Rectangle* button = View().AbObjectsContainer()->HintButtonPosition();
    // Without a hint button every tap interrupts.
    if (!button || !ContainsPixel(*button, pixel, EyeOf(button->GetNode()))) Interrupt();
}

void SoftHintOrchestratorVisualBase::OnScreenReleased() {
    if (std::exchange(_isEntryPointWaitingForRelease, false)) ShowEntryPointOnce();
}

// An interrupted second stage leaves _stage at Stage2, so a later request can play it again. The
// first stage is cut short just while its scroll is in progress; after that a touch leaves it
// alone.
void SoftHintOrchestratorVisualBase::Interrupt() {
    if (_stage == Stage::Stage2) {
        _isStage2Pending = _isStage2Playing = false;
        _stage2->Stop();
    } else if (_stage == Stage::Stage1 && _stage1->IsScrollInProgress()) {
        // Set before the stage completes, because completing can lead straight to ShowEntryPoint,
        // which may read it.
        _stage1WasInterrupted = true;
        _stage1->CompleteInstantly();
    }
}

bool SoftHintOrchestratorVisualBase::HandleTap(game::HintButtonPlacement placement) {
    // The primary button's answer is up to the subclass and may end the hint, while any other
    // placement asks for the second stage and keeps the hint going.
    if (placement == game::HintButtonPlacement::Primary) {
        return _stage == Stage::Stage2 ? OnPrimaryTapDuringStage2() : OnRepeatPrimaryTap();
    }
    RequestStage2();
    return true;
}

void SoftHintOrchestratorVisualBase::PlayButtonClickSound() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

// ---- The first stage ----

bool SoftHintOrchestratorVisualBase::TryRestartStage1() {
    if (_stage != Stage::Stage1 || !_pieceInUse) return false;
    // A replay passes false, so its reveal skips the tip but still leads on to the entry point.
    // ShowEntryPointOnce ignores that if the entry point is already there.
    _stage1->Play(*_pieceInUse, WhileAlive(this, [this] { OnStage1Revealed(false); }));
    return true;
}

void SoftHintOrchestratorVisualBase::OnStage1Revealed(bool withTip) {
    if (withTip) {
        _tips->ShowStage1Tip(View().Deck()->GetRectangle(), _stage1->HighlightedCount());
    } else {
        _tips->OnStage1TipSkipped();
    }
    _tips->RunAfterStage1Tip(WhileAlive(this, &SoftHintOrchestratorVisualBase::ShowEntryPointOnce));
}

void SoftHintOrchestratorVisualBase::ShowEntryPointOnce() {
    if (_isEntryPointShown) return;
    // While a finger is down the entry point waits, and OnScreenReleased tries again. That attempt
    // checks the pointer anew, so with another finger still down the wait goes on.
    _isEntryPointWaitingForRelease = App().GetInput().PointerIsDown();
    if (_isEntryPointWaitingForRelease) return;
    _isEntryPointShown = true;
    ShowEntryPoint();
}

// ---- The second stage ----

void SoftHintOrchestratorVisualBase::RequestStage2() {
    if (_stage == Stage::None || _isStage2Pending || !_pieceInUse) return;
    // Completing the first stage reveals it at once. This comes before RunAfterStage1Tip below, so
    // that the controller already knows of the tip it has to wait for.
    if (_stage1->IsScrollInProgress()) _stage1->CompleteInstantly();
    _stage = Stage::Stage2;
    SoftHintAnalytics::SendHintUseStage2(_data.Level->GetLevelData()->LevelModel.get(), _pieceInUse->PieceId());
    // Stays set through the wait for the tip and the scroll of the deck, so further taps in that
    // time are ignored and not reported again.
    _isStage2Pending = true;
    _tips->RunAfterStage1Tip(WhileAlive(this, &SoftHintOrchestratorVisualBase::BringIntoViewAndPlayStage2));
}

void SoftHintOrchestratorVisualBase::BringIntoViewAndPlayStage2() {
    // The wait may have outlasted the request or the piece: Interrupt and Dispose clear the flag.
    if (!_isStage2Pending || !_pieceInUse) return;
    game::DeckBase& deck = *View().Deck();
    if (std::ranges::count(deck.GetVisiblePieces(), _pieceInUse) > 0) return PlayStage2();
    deck.ScrollToPosition(deck.GetRandomVisibleScrollTargetPosition(*_pieceInUse),
                          WhileAlive(this, &SoftHintOrchestratorVisualBase::PlayStage2));
}

void SoftHintOrchestratorVisualBase::PlayStage2() {
    if (_stage != Stage::Stage2 || !_pieceInUse) return;
    _isStage2Pending = false;
    // Stays true until Interrupt or Dispose, as the stage does not report its end here.
    _isStage2Playing = true;
    _stage2->Play(*_pieceInUse);
}

}  // namespace vellicor::variants
