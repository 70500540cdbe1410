/*
 * Shows the way to the second stage in two forms: the hint button itself, widened, or a separate
 * button. Each visual holds its widget from ShowEntryPoint to HideEntryPoint and shows the tooltip
 * once the widget's animation has called back. Where the widget is missing, the tooltip call gets
 * null anchors.
 */
#include "variants/hints/soft/SoftHintOrchestrators.h"

#include "game/window/GameWindowNavBarsController.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::variants {

// ---- At the top ----

void SoftHintTopOrchestratorVisual::ShowEntryPoint() {
    _expander = View().NavBars()->HintExpander();
    // Without a button to explain, the tooltip must not keep the screen's popups back.
    if (!_expander) return TipController().ShowStage2Tooltip(nullptr, nullptr);
    // The delay is skipped if the player has cut the first stage short. The widget is checked
    // again in the callback, since the entry point may have been hidden by then.
    _expander->Expand(Stage1WasInterrupted(), WhileAlive(this, [this] {
                          if (_expander)
                              TipController().ShowStage2Tooltip(_expander->GetRectangle(),
                                                                _expander->TooltipHandAnchor());
                      }));
}

void SoftHintTopOrchestratorVisual::HideEntryPoint() {
    if (const auto expander = std::exchange(_expander, nullptr)) expander->Collapse();
}

bool SoftHintTopOrchestratorVisual::OnRepeatPrimaryTap() {
    // The game screen has played the click of this button already.
    if (!_expander || _expander->AcceptsTaps()) RequestStage2();
    // A tap before the button is wide enough to accept it is swallowed, and the hint goes on.
    return true;
}

// ---- At the bottom ----

void SoftHintBottomOrchestratorVisual::ShowEntryPoint() {
    game::GameWindowViewAbObjects& objects = *View().AbObjectsContainer();
    Node* node = objects.GetOrCreateStage2HintButton();
    _button = node ? node->Get<SoftHintStage2Button>() : nullptr;
    if (!_button) return TipController().ShowStage2Tooltip(nullptr, nullptr);

    // The button is reused between hints, so its dimming is cleared before it is shown.
    _button->ResetDim();
    objects.SetStage2HintButtonVisible(true);
    _button->Subscribe(WhileAlive(this, [this] {
        PlayButtonClickSound();
        RequestStage2();
    }));
    _button->PlayAppear(WhileAlive(this, [this] {
        if (_button) TipController().ShowStage2Tooltip(_button->GetRectangle(), _button->TooltipHandAnchor());
    }));
}

void SoftHintBottomOrchestratorVisual::HideEntryPoint() {
    // Emptying the field first makes a second call do nothing.
    const auto button = std::exchange(_button, nullptr);
    if (!button) return;
    button->Unsubscribe();
    button->ResetDim();
    View().AbObjectsContainer()->SetStage2HintButtonVisible(false);
}

void SoftHintBottomOrchestratorVisual::OnPieceInHand(bool isInHand) {
    if (_button) _button->SetDimmedForDrag(isInHand);
}

}  // namespace vellicor::variants
