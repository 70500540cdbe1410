#pragma once

#include "app/config/params/BestMoveParams.h"
#include "engine/DateTime.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/pieces/BestMoveDataController.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {

class DraggablePiece;
struct PieceStartReturnToDeckArgs;

// The rule by which a placement is praised: a piece placed at the first try, now and then.
class BestMoveGameplayModifier : public GameplayModifierBase {
public:
    BestMoveGameplayModifier(std::shared_ptr<BestMoveDataController> dataController, const app::BestMoveParams& params)
        : _dataController(std::move(dataController)), _params(params) {}

    // Asked when the piece has come to its place, before anybody is told of it.
    bool IsBestMove(DraggablePiece& piece);
    void OnBestMoveShown();

    IGameWindowView* View() const { return GameWindowView.Get(); }  // of the level in play; may be null
    int RemainingBuffer() const { return _remainingBuffer; }
    int DelaySec() const { return _params.DelaySec; }
    int BufferThreshold() const { return _params.BufferThreshold; }
    double SecSinceLastShow() const;  // -1 when there was none in this level

    void Subscribe() override;
    void UnSubscribe() override;

protected:
    void OnInitialize() override;
    void OnUnInitialize() override { UnSubscribe(); }

private:
    bool IsLastOfItsGroup(DraggablePiece& piece) const;
    void OnStartReturnToDeck(PieceStartReturnToDeckArgs args);
    void OnHintUseStarted(DraggablePiece* piece);
    void OnPieceMatched(DraggablePiece* piece);
    void OnLevelComplete(levels::LevelModel* level, bool wasUsedHint);
    void OnPauseChanged(bool isPaused);

    std::shared_ptr<BestMoveDataController> _dataController;
    const app::BestMoveParams _params;
    std::optional<DateTime> _lastShownTime;
    int _remainingBuffer = 0;
    bool _wasShownInLevel = false;
    DateTime _pauseStartTime;
};

}  // namespace vellicor::game
