#pragma once

#include "game/events/PieceEvents.h"
#include "game/hints/HintBoosterData.h"
#include "game/hints/IBoosterVisual.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

class HandAnimation;

// Shows a hint on the board: the deck scrolls to the piece and stays there, and a hand drags from the piece to its
// place until the player does something.
class HintBoosterVisual : public BoosterVisualBase<HintVisualUseData> {
public:
    explicit HintBoosterVisual(const HintBoosterData& data);
    void Dispose() override;

protected:
    void OnStartUse(HintVisualUseData* data) override;
    void OnStopUse(HintVisualUseData* data) override;

private:
    void Subscribe();
    void Unsubscribe();
    void RequestStop();
    void OnPieceTaken(DraggablePiece*) { RequestStop(); }
    void OnPieceReturns(PieceStartReturnToDeckArgs) { RequestStop(); }
    void OnPieceOccupy(DraggablePiece* piece);
    void OnOrientationChanged();
    void Animate(DraggablePiece& piece);
    void KillAnimations();

    Ref<VellicorGameEvents> _gameEvents;
    Ref<HandAnimation> _hand;
    Ref<game::PieceEvents> _pieceEvents;
    Ref<IGameWindowView> _view;
    Ref<DraggablePiece> _pieceInUse;
    std::shared_ptr<Sequence> _animationSequence;
    Action _requestStop;
};

}  // namespace vellicor::game
