#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/config/params/SoftHintConfigParams.h"
#include "variants/hints/soft/DimmedTips.h"
#include "variants/hints/soft/LiftedPieces.h"
#include "variants/hints/soft/SoftHintTipDataController.h"

namespace vellicor::variants {

// Teaches the soft hint with two tips over a dimmed screen: one on the marked pieces of the deck, and one on the button
// for the second stage. While a tip is due, the game screen holds back its own popups.
class SoftHintTipController : public Object {
public:
    SoftHintTipController(Ref<game::IGameWindowView> view, app::SoftHintConfigParams params,
                          std::shared_ptr<SoftHintTipDataController> tipData)
        : _view(view),
          _params(std::move(params)),
          _tipData(std::move(tipData)),
          _tips(std::make_shared<DimmedTips>(view, _params.TipHideDelay)) {}

    void OnHintUseStarted();
    // Tips that are up stay until they hide themselves.
    void OnHintEnded();

    // Both show nothing unless their tip is due. The second waits for the first, and for a piece in hand.
    void ShowStage1Tip(Rectangle* deckAnchor, int highlightedCount);
    void ShowStage2Tooltip(Rectangle* buttonAnchor, Rectangle* handAnchor);
    void OnStage1TipSkipped() { SetPending(_isStage1TipPending, false); }
    // Runs the action at once, or when the first tip and its dim are gone.
    void RunAfterStage1Tip(Action action);

    void OnPieceGrabbed(game::DraggablePiece& piece);
    void OnPieceReleased();
    void OnPieceReturnedToDeck(game::DraggablePiece& piece);

private:
    struct Stage2Anchors {
        Ref<Rectangle> Button, Hand;
    };

    bool IsButtonOnTop() const { return _params.ButtonPosition == "top"; }
    void SetPending(bool& flag, bool isPending);
    void OnStage1TipHidden();
    void OnStage1DimGone();
    void ShowWaitingStage2Tooltip();
    void ShowHand(const Rectangle& anchor);
    void HideHand();

    Ref<game::IGameWindowView> _view;
    app::SoftHintConfigParams _params;
    std::shared_ptr<SoftHintTipDataController> _tipData;

    std::shared_ptr<DimmedTips> _tips;
    LiftedPieces _liftedPieces;
    Ref<AbTooltip> _stage1Tip, _stage2Tooltip;
    Ref<Node> _hand;
    bool _isStage1TipAllowed = false;  // in this use
    bool _isStage1TipPending = false, _isStage2TooltipPending = false;
    bool _isPieceInHand = false, _isDeckSpotlighted = false;
    std::optional<Stage2Anchors> _waitingAnchors;
    std::vector<Action> _afterStage1Tip;
};

}  // namespace vellicor::variants
