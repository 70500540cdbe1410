/*
 * Lets the code that causes something on the board tell others without knowing them. It adds
 * events about hints, matches, the deck and groups to those of LevelEvents, and each event
 * declared here has a method that raises it. HintBooster, for one, listens for matches and forced
 * stops only while a hint is in use.
 */
#pragma once

#include "engine/Math.h"
#include "levels/flow/LevelEvents.h"

namespace vellicor::game {

class DraggablePiece;

// What happens to the level in play, and on its board.
class VellicorGameEvents : public levels::LevelEvents {
public:
    ContainedEvent<DraggablePiece*> OnHintUseStarted;
    ContainedEvent<> OnBoosterUsed;
    ContainedEvent<> OnHintUseEnded;
    ContainedEvent<> OnForceStopHint;
    ContainedEvent<DraggablePiece*> OnPreMatchPiece;
    ContainedEvent<DraggablePiece*> OnMatchPiece;
    ContainedEvent<DraggablePiece*> OnMatchPieceAnimationComplete;
    ContainedEvent<> DeckScrolledByUser;
    ContainedEvent<> DeckScrolled;
    ContainedEvent<DraggablePiece*> TutorialHandShown;
    ContainedEvent<> GroupCompleted;
    ContainedEvent<Vec3> MatchFailedOnTouchRelease;

    void ForceStopHint() { OnForceStopHint(); }
    void PreMatchPiece(DraggablePiece* piece) { OnPreMatchPiece(piece); }
    void MatchPiece(DraggablePiece* piece) { OnMatchPiece(piece); }
    void MatchPieceAnimationComplete(DraggablePiece* piece) { OnMatchPieceAnimationComplete(piece); }
    void StartHintUse(DraggablePiece* piece) { OnHintUseStarted(piece); }
    void EndHintUse() { OnHintUseEnded(); }
    void UseBooster() { OnBoosterUsed(); }
    // From here on the On name is the method and the plain name the event, the reverse of the
    // pairs above.
    void OnDeckScrolledByUser() { DeckScrolledByUser(); }
    void OnDeckMoved() { DeckScrolled(); }
    void OnTutorialHandShown(DraggablePiece* piece) { TutorialHandShown(piece); }
    void OnGroupCompleted() { GroupCompleted(); }
    void SendMatchFailedOnTouchRelease(Vec2 position) { MatchFailedOnTouchRelease({position.x, position.y, 0}); }
};

}  // namespace vellicor::game
