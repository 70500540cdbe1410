#include "variants/hints/soft/SoftHintTipController.h"

#include "app/features/OptionalObjectsProvider.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Image.h"
#include "game/deck/DeckBase.h"
#include "game/hints/HandAnimation.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/FadeSpotlight.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "ui/windows/layout/SafeAreaBase.h"

namespace vellicor::variants {

namespace {
namespace tips {

constexpr float DimAlpha = 0.6f, DimSeconds = 0.2f;
constexpr float AnchorGap = 16, TopButtonGap = 6;
constexpr float HandDestroyDelay = 1;
constexpr int SpotlightOrderStep = 1001;
constexpr int ScrollStage = 2;

}  // namespace tips
}  // namespace

game::GameWindowViewAbObjects* SoftHintTipController::Objects() const {
    return _view ? _view->AbObjectsContainer() : nullptr;
}

void SoftHintTipController::SetPending(bool& flag, bool isPending) {
    flag = isPending;
    if (auto* objects = Objects()) objects->ArePopupsSuppressed = _isStage1TipPending || _isStage2TooltipPending;
}

// ---- The course of a hint ----

void SoftHintTipController::OnHintUseStarted() {
    _isStage1TipAllowed = _params.Stage1 == tips::ScrollStage && _tipData->ShouldShowStage1Tip(_params.TipRepeatDays);
    _tipData->MarkHintUsed();
    SetPending(_isStage1TipPending, _isStage1TipAllowed && _view->Deck()->CurrentPieces().size() > 1);
    SetPending(_isStage2TooltipPending, _tipData->ShouldShowStage2Tooltip());
}

void SoftHintTipController::OnHintEnded() {
    _waitingAnchors.reset();
    _afterStage1Tip.clear();
    _isDeckSpotlighted = _isPieceInHand = false;
    SetPending(_isStage1TipPending, false);
    SetPending(_isStage2TooltipPending, false);
}

void SoftHintTipController::OnPieceGrabbed(game::DraggablePiece& piece) {
    _isStage1TipAllowed = false;
    _isPieceInHand = true;
    SetPending(_isStage1TipPending, false);
    if (!_lifted.empty()) Lift(piece);  // or it would slip behind the deck until the dim is gone
}

void SoftHintTipController::OnPieceReleased() {
    _isPieceInHand = false;
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::OnPieceReturnedToDeck(game::DraggablePiece& piece) {
    if (!_lifted.empty()) Lift(piece);
}

// ---- The tip on the deck ----

void SoftHintTipController::ShowStage1Tip(Rectangle* deckAnchor, int highlightedCount) {
    if (deckAnchor && highlightedCount > 1 && _isStage1TipAllowed && !_stage1Tip) {
        _stage1Tip = Show({*deckAnchor, "soft_hint_tips_1", AbTooltip::Direction::Up, tips::AnchorGap,
                           WhileAlive(this, &SoftHintTipController::OnStage1TipHidden),
                           WhileAlive(this, &SoftHintTipController::OnStage1DimGone)});
    }
    if (!_stage1Tip) return OnStage1TipSkipped();
    _isDeckSpotlighted = true;
    for (const Ref<game::DraggablePiece>& piece : _view->Deck()->CurrentPieces()) {
        if (piece) Lift(*piece);
    }
}

void SoftHintTipController::OnStage1TipHidden() {
    SetPending(_isStage1TipPending, false);
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::OnStage1DimGone() {
    _isDeckSpotlighted = false;
    LowerPieces();
    for (const Action& action : std::exchange(_afterStage1Tip, {})) action();
}

void SoftHintTipController::RunAfterStage1Tip(Action action) {
    if (!action) return;
    if (!_stage1Tip && !_isDeckSpotlighted) return action();
    _afterStage1Tip.push_back(std::move(action));
}

void SoftHintTipController::Lift(game::DraggablePiece& piece) {
    for (SortedDrawable* renderer : piece.GetNode()->GetAllInChildren<SortedDrawable>(true)) {
        const int order = renderer->SortingOrder();
        const auto known = std::ranges::find(_lifted, Ref(renderer), &Lifted::Renderer);
        if (known != _lifted.end()) {
            if (order == known->Order + tips::SpotlightOrderStep) continue;
            _lifted.erase(known);  // the board has given it another order since
        }
        _lifted.push_back({renderer, order});
        renderer->SetSortingOrder(order + tips::SpotlightOrderStep);
    }
}

void SoftHintTipController::LowerPieces() {
    for (const auto& [renderer, order] : std::exchange(_lifted, {})) {
        if (renderer && renderer->SortingOrder() == order + tips::SpotlightOrderStep) renderer->SetSortingOrder(order);
    }
}

// ---- The tooltip on the button ----

void SoftHintTipController::ShowStage2Tooltip(Rectangle* buttonAnchor, Rectangle* handAnchor) {
    if (!buttonAnchor || !_tipData->ShouldShowStage2Tooltip()) return SetPending(_isStage2TooltipPending, false);
    _waitingAnchors = {buttonAnchor, handAnchor};
    ShowWaitingStage2Tooltip();
}

void SoftHintTipController::ShowWaitingStage2Tooltip() {
    if (!_waitingAnchors || _stage1Tip || _isPieceInHand) return;
    const Stage2Anchors anchors = *std::exchange(_waitingAnchors, std::nullopt);
    const Action onGone = WhileAlive(this, [this] { SetPending(_isStage2TooltipPending, false); });
    _stage2Tooltip = Show({*anchors.Button,
                           "soft_hint_tips_2",
                           IsButtonOnTop() ? AbTooltip::Direction::Down : AbTooltip::Direction::Up,
                           IsButtonOnTop() ? tips::TopButtonGap : tips::AnchorGap,
                           onGone,
                           {}});
    if (!_stage2Tooltip) return onGone();
    _tipData->MarkStage2TooltipShown();
    _stage2Tooltip->Hiding.Add(this, &SoftHintTipController::HideHand);
    if (anchors.Hand) ShowHand(*anchors.Hand);
}

void SoftHintTipController::ShowHand(const Rectangle& anchor) {
    using enum app::OptionalObjectType;
    _hand = Objects()->CreateSoftHintTooltipHand(IsButtonOnTop() ? SoftHintTooltipHandTop : SoftHintTooltipHandBottom);
    if (!_hand) return;
    _hand->SetWorldPosition(anchor.GetNode()->WorldPosition());
    if (auto* animation = _hand->GetInChildren<game::HandAnimation>()) animation->PlayTapLoop();
}

void SoftHintTipController::HideHand() {
    const Ref<Node> hand = std::exchange(_hand, nullptr);
    if (!hand) return;
    if (auto* animation = hand->GetInChildren<game::HandAnimation>()) animation->FadeOutAndHide();
    Tween::Call(tips::HandDestroyDelay, hand, &Node::Destroy);
}

// ---- A tip over the dimmed screen ----

AbTooltip* SoftHintTipController::Show(const Tip& tip) {
    Node* node = Objects()->CreateSoftHintTip();
    AbTooltip* tooltip = node ? node->Get<AbTooltip>() : nullptr;
    if (!tooltip) return nullptr;

    DimIn(WhileAlive(tooltip, [tooltip] { tooltip->ShowTooltip(); }));
    Rectangle* safeArea = _view->SafeArea() ? _view->SafeArea()->GetRectangle() : nullptr;
    tooltip->Init(tip.Anchor, tip.TextKey, tip.Direction, tip.Gap,
                  safeArea ? safeArea : Objects()->GameWindowFade()->GetRectangle());
    tooltip->SetDisappearDelay(_params.TipHideDelay);

    const Action afterDim = [putBack = Spotlight(tip.Anchor), onDimGone = tip.OnDimGone] {
        putBack();
        Call(onDimGone);
    };
    tooltip->Hidden.AddCall(this, [this, node, onHidden = tip.OnHidden, afterDim] {
        node->Destroy();
        onHidden();
        _stage1Tip || _stage2Tooltip ? afterDim() : DimOut(afterDim);
    });
    return tooltip;
}

Action SoftHintTipController::Spotlight(Rectangle& anchor) {
    const Ref<game::FadeSpotlight> spotlight = Objects()->FadeSpotlight();
    if (!spotlight) return [] {};
    // The deck has a sorting order of its own, which would keep it below the dim.
    Ref<Canvas> canvas = anchor.Get<Canvas>();
    if (canvas && !canvas->OverridesSorting()) canvas = nullptr;
    if (canvas) canvas->SetOverrideSorting(false);
    const Vec2 position = anchor.AnchoredPosition();
    spotlight->Grab(&anchor);
    return [spotlight, canvas, position, anchor = Ref(&anchor)] {
        if (!spotlight || !anchor) return;
        spotlight->Return(anchor.Get());
        anchor->SetAnchoredPosition(position);  // the screen may have turned meanwhile
        if (canvas) canvas->SetOverrideSorting(true);
    };
}

// In both directions, the next step also follows when another fade cuts this one short.
void SoftHintTipController::DimIn(Action then) {
    Image* fade = Objects()->GameWindowFade();
    Tween::KillAll(fade);
    if (!fade->GetNode()->ActiveSelf()) fade->SetAlpha(0);
    fade->GetNode()->SetActive(true);
    Tween::FadeTo(fade, tips::DimAlpha, tips::DimSeconds)->OnKill(fade, std::move(then));
}

void SoftHintTipController::DimOut(Action then) {
    Image* fade = Objects()->GameWindowFade();
    Tween::KillAll(fade);
    Tween::FadeTo(fade, 0, tips::DimSeconds)
        ->OnComplete(fade, [fade] { fade->GetNode()->SetActive(false); })
        ->OnKill(fade, std::move(then));
}

}  // namespace vellicor::variants
