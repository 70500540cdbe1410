#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/config/params/SoftHintConfigParams.h"
#include "engine/drawing/Drawable.h"
#include "variants/hints/AbTooltip.h"
#include "variants/hints/soft/SoftHintTipDataController.h"

namespace vellicor::game {
class DraggablePiece;
class GameWindowViewAbObjects;
class IGameWindowView;
}  // namespace vellicor::game

namespace vellicor::variants {

// Teaches the soft hint with two tips over a dimmed screen: one on the marked pieces of the deck, and one on the button
// for the second stage. While a tip is due, the game screen holds back its own popups.
class SoftHintTipController : public Object {
public:
    SoftHintTipController(Ref<game::IGameWindowView> view, app::SoftHintConfigParams params,
                          std::shared_ptr<SoftHintTipDataController> tipData)
        : _view(std::move(view)), _params(std::move(params)), _tipData(std::move(tipData)) {}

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
    struct Tip {
        Rectangle& Anchor;
        const char* TextKey;
        AbTooltip::Direction Direction;
        float Gap;
        Action OnHidden, OnDimGone;
    };
    struct Stage2Anchors {
        Ref<Rectangle> Button, Hand;
    };
    struct Lifted {
        Ref<SortedDrawable> Renderer;
        int Order;  // before it was lifted
    };

    game::GameWindowViewAbObjects* Objects() const;  // returns null once the screen is gone
    bool IsButtonOnTop() const { return _params.ButtonPosition == "top"; }
    void SetPending(bool& flag, bool isPending);
    void OnStage1TipHidden();
    void OnStage1DimGone();
    void ShowWaitingStage2Tooltip();

    AbTooltip* Show(const Tip& tip);
    [[nodiscard]] Action Spotlight(Rectangle& anchor);  // returns the action that puts it back
    void DimIn(Action then);
    void DimOut(Action then);
    void ShowHand(const Rectangle& anchor);
    void HideHand();
    void Lift(game::DraggablePiece& piece);
    void LowerPieces();

    Ref<game::IGameWindowView> _view;
    app::SoftHintConfigParams _params;
    std::shared_ptr<SoftHintTipDataController> _tipData;

    Ref<AbTooltip> _stage1Tip, _stage2Tooltip;
    Ref<Node> _hand;
    bool _isStage1TipAllowed = false;  // in this use
    bool _isStage1TipPending = false, _isStage2TooltipPending = false;
    bool _isPieceInHand = false, _isDeckSpotlighted = false;
    std::optional<Stage2Anchors> _waitingAnchors;
    std::vector<Action> _afterStage1Tip;
    std::vector<Lifted> _lifted;
};

}  // namespace vellicor::variants
