/*
 * Decides when the two tips of a soft hint appear, and holds back the screen's popups while either
 * is due. OnHintUseStarted works out which tips are due. The deck tip comes first and lifts the
 * deck's pieces until its dim is gone; actions queued meanwhile run then. The button tooltip waits
 * in _waitingAnchors until neither the first tip nor a piece in hand stands in its way, and brings
 * a tapping hand with it.
 */
#include "variants/hints/soft/SoftHintTipController.h"

#include "app/features/OptionalObjectsProvider.h"
#include "game/deck/DeckBase.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowViewAbObjects.h"

namespace vellicor::variants {

namespace {
namespace tips {

constexpr float AnchorGap = 16, TopButtonGap = 6;
constexpr float HandDestroyDelay = 1;
constexpr int ScrollStage = 2;

}  // namespace tips
}  // namespace

void SoftHintTipController::SetPending(bool& flag, bool isPending) {
    // The flag is one of the two pending members. Popups stay suppressed while either is set, so a
    // change that bypasses this method would leave the suppression out of date.
    flag = isPending;
    if (auto* objects = _tips->Objects()) objects->ArePopupsSuppressed = _isStage1TipPending || _isStage2TooltipPending;
}

// ---- The course of a hint ----

void SoftHintTipController::OnHintUseStarted() {
    // This must be read before MarkHintUsed, which sets the last use to now. In the other order a
    // TipRepeatDays of 1 would be compared with about 0 days, and the tip would not come up.
    _isStage1TipAllowed = _params.Stage1 == tips::ScrollStage && _tipData->ShouldShowStage1Tip(_params.TipRepeatDays);
    _tipData->MarkHintUsed();
    SetPending(_isStage1TipPending, _isStage1TipAllowed && _view->Deck()->CurrentPieces().size() > 1);
    SetPending(_isStage2TooltipPending, _tipData->ShouldShowStage2Tooltip());
}

void SoftHintTipController::OnHintEnded() {
    // Whatever still waits is dropped: the tooltip is not shown and the queued actions do not run.
    _waitingAnchors.reset();
    _afterStage1Tip.clear();
    _isDeckSpotlighted = _isPieceInHand = false;
    SetPending(_isStage1TipPending, false);
    SetPending(_isStage2TooltipPending, false);
}

void SoftHintTipController::OnPieceGrabbed(game::DraggablePiece& piece) {
    // Grabbing a piece forfeits the deck tip for the rest of this use, even if the pieces are
    // marked later.
    _isStage1TipAllowed = false;
    _isPieceInHand = true;
    SetPending(_isStage1TipPending, false);
    if (!_liftedPieces.Empty()) _liftedPieces.Lift(piece);  // or it would slip behind the deck until the dim is gone
}

void SoftHintTipController::OnPieceReleased() {
    _isPieceInHand = false;
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::OnPieceReturnedToDeck(game::DraggablePiece& piece) {
    if (!_liftedPieces.Empty()) _liftedPieces.Lift(piece);
}

// ---- The tip on the deck ----

void SoftHintTipController::ShowStage1Tip(Rectangle* deckAnchor, int highlightedCount) {
    if (deckAnchor && highlightedCount > 1 && _isStage1TipAllowed && !_stage1Tip) {
        _stage1Tip = _tips->Show({*deckAnchor, "soft_hint_tips_1", AbTooltip::Direction::Up, tips::AnchorGap,
                                  WhileAlive(this, &SoftHintTipController::OnStage1TipHidden),
                                  WhileAlive(this, &SoftHintTipController::OnStage1DimGone)});
    }
    // Reached with no tip if a condition above failed or Show returned nothing. The pending flag
    // has to be cleared either way, or the popups would stay suppressed.
    if (!_stage1Tip) return OnStage1TipSkipped();
    _isDeckSpotlighted = true;
    for (const Ref<game::DraggablePiece>& piece : _view->Deck()->CurrentPieces()) {
        if (piece) _liftedPieces.Lift(*piece);
    }
}

void SoftHintTipController::OnStage1TipHidden() {
    SetPending(_isStage1TipPending, false);
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::OnStage1DimGone() {
    _isDeckSpotlighted = false;
    _liftedPieces.Lower();
    // The exchange empties the queue first, so an action that queues another does not change the
    // vector being walked.
    for (const Action& action : std::exchange(_afterStage1Tip, {})) action();
}

void SoftHintTipController::RunAfterStage1Tip(Action action) {
    if (!action) return;
    // The spotlight flag outlasts the tip itself and covers the time in which the dim is still
    // fading.
    if (!_stage1Tip && !_isDeckSpotlighted) return action();
    _afterStage1Tip.push_back(std::move(action));
}

// ---- The tooltip on the button ----

void SoftHintTipController::ShowStage2Tooltip(Rectangle* buttonAnchor, Rectangle* handAnchor) {
    if (!buttonAnchor || !_tipData->ShouldShowStage2Tooltip()) return SetPending(_isStage2TooltipPending, false);
    _waitingAnchors = {buttonAnchor, handAnchor};
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::ShowWaitingStage2Tooltip() {
    // Called when the anchors arrive, when the first tip hides and when a piece is released, so
    // the last obstacle to go brings up the tooltip.
    if (!_waitingAnchors || _stage1Tip || _isPieceInHand) return;
    const Stage2Anchors anchors = *std::exchange(_waitingAnchors, std::nullopt);
    // Serves both as the callback for a tooltip that goes away and as the way out when none could
    // be shown.
    const Action onGone = WhileAlive(this, [this] { SetPending(_isStage2TooltipPending, false); });
    _stage2Tooltip = _tips->Show({*anchors.Button,
                                  "soft_hint_tips_2",
                                  IsButtonOnTop() ? AbTooltip::Direction::Down : AbTooltip::Direction::Up,
                                  IsButtonOnTop() ? tips::TopButtonGap : tips::AnchorGap,
                                  onGone,
                                  {}});
    if (!_stage2Tooltip) return onGone();
    // Marked only once the tooltip is really up, so a failed attempt leaves it due for a later
    // hint.
    _tipData->MarkStage2TooltipShown();
    _stage2Tooltip->Hiding.Add(this, &SoftHintTipController::HideHand);
    if (anchors.Hand) ShowHand(*anchors.Hand);
}

void SoftHintTipController::ShowHand(const Rectangle& anchor) {
    using enum app::OptionalObjectType;
    auto* objects = _tips->Objects();
    if (!objects) return;
    _hand = objects->CreateSoftHintTooltipHand(IsButtonOnTop() ? SoftHintTooltipHandTop : SoftHintTooltipHandBottom);
    if (!_hand) return;
    _hand->SetWorldPosition(anchor.GetNode()->WorldPosition());
    if (auto* animation = _hand->GetInChildren<game::HandAnimation>()) animation->PlayTapLoop();
}

void SoftHintTipController::HideHand() {
    // Taking the node out of _hand first makes a second call harmless. The node lives on for
    // HandDestroyDelay so that its animation can fade out.
    const Ref<Node> hand = std::exchange(_hand, nullptr);
    if (!hand) return;
    if (auto* animation = hand->GetInChildren<game::HandAnimation>()) animation->FadeOutAndHide();
    Tween::Call(tips::HandDestroyDelay, hand, &Node::Destroy);
}

}  // namespace vellicor::variants
