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
// listeners. What a match and a stage's end raise is contained, so that no listener can hold up the level.
class PieceEvents : public Object {
public:
    using Completion = Action;  // may be empty

    Event<IOriginalPieceInfoProvider*> PieceLoaded;  // restored as placed
    Event<DraggablePiece*> PieceCreated;
    ContainedEvent<DraggablePiece*> PiecePreMatched;
    ContainedEvent<DraggablePiece*> PieceMatched;
    Event<DraggablePiece*> GetPieceEvent;  // a drag begins
    ContainedEvent<> CompleteEvent;
    Event<> RewardEvent;
    ContainedEvent<PieceGroup*, Completion> ShowGroupEvent;
    ContainedEvent<PieceGroup*> HideGroupEvent;
    Event<PieceGroup*> ShowGroupOnLevelStartEvent;
    Event<> AllPiecesSpawned;
    Event<DraggablePiece*> PieceOccupyInDeckEvent;
    Event<DraggablePiece*> PieceReturnToDeckEvent;
    Event<DraggablePiece*> PieceFinishedReturningToDeck;
    Event<DraggablePiece*> PieceKilledReturningToDeck;
    Event<PieceStartReturnToDeckArgs> PieceStartReturnToDeck;
    Event<IPieceInfo*> PieceMatchedAnimationCompletedEvent;
    Event<> PiecesAddedToScroll;
    Event<DraggablePiece*> MatchAnimationFinished;
    Event<DraggablePiece*> DraggablePieceAboutToDestroyByProgress;
};

}  // namespace vellicor::game
