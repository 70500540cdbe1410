#pragma once

#include <memory>

#include "engine/Math.h"
#include "game/events/PieceEvents.h"
#include "game/hints/HintBoosterData.h"
#include "game/hints/IBoosterVisual.h"
#include "variants/hints/soft/ISoftHintStages.h"
#include "variants/hints/soft/SoftHintTipController.h"

namespace vellicor::variants {

// Leads through one use of a soft hint: the first stage, then an entry point to the second, which plays when the player
// asks for it and costs nothing more. A touch elsewhere completes the first stage at once and stops the second.
class SoftHintOrchestratorVisualBase : public game::BoosterVisualBase<game::HintVisualUseData> {
public:
    enum class Stage { None = 0, Stage1 = 1, Stage2 = 2 };

    SoftHintOrchestratorVisualBase(game::HintBoosterData data, std::shared_ptr<ISoftHintStage1> stage1,
                                   std::shared_ptr<ISoftHintStage2> stage2, std::shared_ptr<SoftHintTipController> tips)
        : _data(std::move(data)), _stage1(std::move(stage1)), _stage2(std::move(stage2)), _tips(std::move(tips)) {}

    bool HandleTap(game::HintButtonPlacement placement) override;
    void Dispose() override;

    Stage CurrentStage() const { return _stage; }
    game::DraggablePiece* PieceInUse() const { return _pieceInUse.Get(); }
    bool Stage1WasInterrupted() const { return _stage1WasInterrupted; }
    bool IsStage2Playing() const { return _isStage2Playing; }

protected:
    void OnStartUse(game::HintVisualUseData* use) override;
    void OnStopUse(game::HintVisualUseData* use) override;

    virtual void ShowEntryPoint() = 0;
    virtual void HideEntryPoint() = 0;
    // These two return false to end the hint.
    virtual bool OnRepeatPrimaryTap() = 0;
    virtual bool OnPrimaryTapDuringStage2() { return true; }
    virtual void OnPieceInHand(bool isInHand) {}

    void RequestStage2();
    bool TryRestartStage1();
    static void PlayButtonClickSound();
    game::IGameWindowView& View() const { return *_data.View; }
    SoftHintTipController& TipController() const { return *_tips; }

private:
    void Subscribe();
    void Unsubscribe();
    void OnPieceTaken(game::DraggablePiece* piece);
    void OnPieceReleased(game::PieceStartReturnToDeckArgs);
    void OnPieceReturned(game::DraggablePiece* piece) { _tips->OnPieceReturnedToDeck(*piece); }
    void OnScreenTapped(Vec2 pixel);
    void OnScreenReleased();
    void Interrupt();

    void OnStage1Revealed(bool withTip);
    void ShowEntryPointOnce();
    void BringIntoViewAndPlayStage2();
    void PlayStage2();

    game::HintBoosterData _data;
    std::shared_ptr<ISoftHintStage1> _stage1;
    std::shared_ptr<ISoftHintStage2> _stage2;
    std::shared_ptr<SoftHintTipController> _tips;

    Ref<game::DraggablePiece> _pieceInUse;
    Stage _stage = Stage::None;
    bool _stage1WasInterrupted = false;
    bool _isEntryPointShown = false, _isEntryPointWaitingForRelease = false;
    bool _isStage2Pending = false;  // it waits for the first tip or for the deck
    bool _isStage2Playing = false;
};

}  // namespace vellicor::variants
