#pragma once

#include <string>

#include "game/window/GamePlayController.h"

// The cheats that are a single call. Several pages offer them.
namespace vellicor::devtools {

void AddHints(int count);

// Reports so many finished levels to analytics, starting with the gallery's first.
void SendFakeCompletions(int count);

// Opens any level of the regular catalogue's servers. Winning it changes no progress.
void OpenDebugLevel(int levelId, game::LevelOpeningCallbacks callbacks = {});

// Reads a count that the tester has typed. Returns false for anything but a whole number from 0 up.
bool TryParseCount(const std::string& text, int& count);

// Shortens the regular catalogue, until the game is closed.
struct RemoteLevelsCountChangerCheat {
    // A target that is negative or above the real count brings the whole catalogue back.
    static void UpdateRemoteLevelsCount(int target);
};

}  // namespace vellicor::devtools
