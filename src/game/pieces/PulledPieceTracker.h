#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class MainModel;
}

namespace vellicor::game {

class DraggablePiece;
class PieceEvents;
struct PieceStartReturnToDeckArgs;

// Counts and reports the pieces that are taken up, and those that don't come to their place.
class PulledPieceTracker : public Object {
public:
    PulledPieceTracker(levels::MainModel& mainModel, PieceEvents& pieceEvents);

    void Subscribe();
    void Unsubscribe();
    void OnPiecePulled(DraggablePiece& piece, bool pulledFromDeck);

private:
    void OnStartReturnToDeck(PieceStartReturnToDeckArgs args);
    void OnReturnedToDeck(DraggablePiece* piece);
    void ReportFailedMatch(DraggablePiece& piece);

    Ref<levels::MainModel> _mainModel;
    Ref<PieceEvents> _pieceEvents;
    Ref<DraggablePiece> _piecePulledFromField;  // while it is held
};

}  // namespace vellicor::game
