#pragma once

#include "engine/Event.h"

namespace vellicor::game {
class DraggablePiece;
}

namespace vellicor::devtools {

// Changes the player's progress and the level in play. It needs a game that has finished its start.
//
//     LevelsLockerCheat().UnlockLevel();   // wins the level on the screen
class LevelsLockerCheat {
public:
    explicit LevelsLockerCheat(Action closeWindow = {}) : _closeWindow(std::move(closeWindow)) {}

    // Wins the level in play. Outside a level, it completes the gallery's next one.
    void UnlockLevel() const;

    // ---- These do nothing unless a level is ready to be played ----
    void MatchOnePiece() const;
    void MatchHintPiece() const;
    void CompleteStageMinusOnePiece() const;

    // Leaves exactly so many levels completed, and none begun. It ignores a negative count.
    void UnlockNLevels(int count) const;
    void UnlockAllLevels() const;
    void UnlockLevelsForSpecialLevelsUnlock() const;
    void LockAllLevels() const;

    void CompleteAllDc() const;
    void CompleteDcMonth() const;  // the one on which the calendar opens

    static void FireMatchEvents(game::DraggablePiece& piece);
    // Opens the gallery anew, if it is open.
    static void UpdateMainWindowContent();

private:
    static void CompleteNextLevel();

    Action _closeWindow;
};

}  // namespace vellicor::devtools
