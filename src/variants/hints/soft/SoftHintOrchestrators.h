#pragma once

#include "game/hints/HintButtonExpanderBase.h"
#include "variants/hints/soft/SoftHintOrchestratorVisualBase.h"
#include "variants/hints/soft/SoftHintStage2Button.h"

namespace vellicor::variants {

// The hint button itself leads to the second stage, and widens to say so.
class SoftHintTopOrchestratorVisual : public SoftHintOrchestratorVisualBase {
public:
    using SoftHintOrchestratorVisualBase::SoftHintOrchestratorVisualBase;

protected:
    void ShowEntryPoint() override;
    void HideEntryPoint() override;
    bool OnRepeatPrimaryTap() override;
    bool OnPrimaryTapDuringStage2() override { return IsStage2Playing() || OnRepeatPrimaryTap(); }

private:
    Ref<game::HintButtonExpanderBase>
        _expander;  // while the entry point is shown; the bars of other variants have none
};

// A button above the deck leads to the second stage, and the hint button repeats the first.
class SoftHintBottomOrchestratorVisual : public SoftHintOrchestratorVisualBase {
public:
    using SoftHintOrchestratorVisualBase::SoftHintOrchestratorVisualBase;

protected:
    void ShowEntryPoint() override;
    void HideEntryPoint() override;
    bool OnRepeatPrimaryTap() override { return TryRestartStage1(); }
    void OnPieceInHand(bool isInHand) override;

private:
    Ref<SoftHintStage2Button> _button;  // while the entry point is shown
};

}  // namespace vellicor::variants
