#pragma once

#include "engine/ContainedEvent.h"

namespace vellicor::game {

class DraggablePiece;
class IOriginalPieceInfoProvider;
class IPieceInfo;
class PieceGroup;

// A piece that is let go and starts on its way back to the deck.
struct PieceStartReturnToDeckArgs {
    Ref<DraggablePiece> Piece;
    bool PieceWasOverGameField = false;
};

// What happens to single pieces and groups of the board. One lives for the whole run; it keeps no state but its
// listeners. None of them can hold up a piece or a stage: where an event isn't contained, its caller sees to that.
class PieceEvents : public Object {
public:
    using Completion = Action;  // may be empty

    ContainedEvent<IOriginalPieceInfoProvider*> PieceLoaded;  // restored as placed
    ContainedEvent<DraggablePiece*> PieceCreated;
    ContainedEvent<DraggablePiece*> PiecePreMatched;
    ContainedEvent<DraggablePiece*> PieceMatched;
    ContainedEvent<DraggablePiece*> GetPieceEvent;  // a drag begins
    ContainedEvent<> CompleteEvent;
    Event<> RewardEvent;
    ContainedEvent<PieceGroup*, Completion> ShowGroupEvent;
    ContainedEvent<PieceGroup*> HideGroupEvent;
    ContainedEvent<PieceGroup*> ShowGroupOnLevelStartEvent;
    ContainedEvent<> AllPiecesSpawned;
    ContainedEvent<DraggablePiece*> PieceOccupyInDeckEvent;
    ContainedEvent<DraggablePiece*> PieceReturnToDeckEvent;
    ContainedEvent<DraggablePiece*> PieceFinishedReturningToDeck;
    ContainedEvent<DraggablePiece*> PieceKilledReturningToDeck;
    ContainedEvent<PieceStartReturnToDeckArgs> PieceStartReturnToDeck;
    Event<IPieceInfo*> PieceMatchedAnimationCompletedEvent;
    ContainedEvent<> PiecesAddedToScroll;
    Event<DraggablePiece*> MatchAnimationFinished;
    ContainedEvent<DraggablePiece*> DraggablePieceAboutToDestroyByProgress;
};

}  // namespace vellicor::game
