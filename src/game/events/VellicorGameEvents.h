#pragma once

#include "engine/Event.h"
#include "engine/Math.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class DraggablePiece;

// What happens to the level in play. One lives for the whole run; it keeps no state but its listeners. Listeners run in
// the order of adding, inside the call that raises.
class VellicorGameEvents : public Object {
public:
    Event<DraggablePiece*> OnHintUseStarted;
    Event<> OnBoosterUsed;
    Event<> OnHintUseEnded;
    Event<> OnForceStopHint;
    Event<DraggablePiece*> OnPreMatchPiece;
    Event<DraggablePiece*> OnMatchPiece;
    Event<DraggablePiece*> OnMatchPieceAnimationComplete;
    Event<levels::LevelModel*> OnLevelRestart;
    Event<levels::LevelModel*> OnLevelStartRequested;
    Event<levels::LevelModel*> OnLevelStarted;
    Event<levels::LevelModel*> OnLevelQuit;
    Event<levels::LevelModel*, bool> OnLevelComplete;  // and whether a hint was used in the level
    Event<levels::LevelModel*, bool> OnAfterLevelComplete;
    Event<> DeckScrolledByUser;
    Event<> DeckScrolled;
    Event<DraggablePiece*> TutorialHandShown;
    Event<> GroupCompleted;
    Event<Vec3> MatchFailedOnTouchRelease;

    void ForceStopHint() { OnForceStopHint(); }
    void PreMatchPiece(DraggablePiece* piece) { OnPreMatchPiece(piece); }
    void MatchPiece(DraggablePiece* piece) { OnMatchPiece(piece); }
    void MatchPieceAnimationComplete(DraggablePiece* piece) { OnMatchPieceAnimationComplete(piece); }
    void StartHintUse(DraggablePiece* piece) { OnHintUseStarted(piece); }
    void EndHintUse() { OnHintUseEnded(); }
    void UseBooster() { OnBoosterUsed(); }
    void LevelRestarted(levels::LevelModel* level) { OnLevelRestart(level); }
    void LevelStartRequested(levels::LevelModel* level) { OnLevelStartRequested(level); }
    void LevelStarted(levels::LevelModel* level) { OnLevelStarted(level); }
    void LevelQuit(levels::LevelModel* level) { OnLevelQuit(level); }
    void LevelComplete(levels::LevelModel* level, bool wasUsedHint) { OnLevelComplete(level, wasUsedHint); }
    void AfterLevelComplete(levels::LevelModel* level, bool wasUsedHint) { OnAfterLevelComplete(level, wasUsedHint); }
    void OnDeckScrolledByUser() { DeckScrolledByUser(); }
    void OnDeckMoved() { DeckScrolled(); }
    void OnTutorialHandShown(DraggablePiece* piece) { TutorialHandShown(piece); }
    void OnGroupCompleted() { GroupCompleted(); }
    void SendMatchFailedOnTouchRelease(Vec2 position) { MatchFailedOnTouchRelease({position.x, position.y, 0}); }
};

}  // namespace vellicor::game
