#pragma once

#include "engine/ContainedEvent.h"
#include "engine/Object.h"

namespace vellicor::levels {

class LevelModel;

// What happens to levels as a whole. One lives for the whole run; it keeps no state but its listeners. Listeners run in
// the order of adding, inside the call that raises, and may fail without harm to it.
class LevelEvents : public Object {
public:
    ContainedEvent<LevelModel*> OnLevelRestart;
    ContainedEvent<LevelModel*> OnLevelStartRequested;
    ContainedEvent<LevelModel*> OnLevelStarted;
    ContainedEvent<LevelModel*> OnLevelQuit;
    ContainedEvent<LevelModel*, bool> OnLevelComplete;  // and whether a hint was used in the level
    ContainedEvent<LevelModel*, bool> OnAfterLevelComplete;

    void LevelRestarted(LevelModel* level) { OnLevelRestart(level); }
    void LevelStartRequested(LevelModel* level) { OnLevelStartRequested(level); }
    void LevelStarted(LevelModel* level) { OnLevelStarted(level); }
    void LevelQuit(LevelModel* level) { OnLevelQuit(level); }
    void LevelComplete(LevelModel* level, bool wasUsedHint) { OnLevelComplete(level, wasUsedHint); }
    void AfterLevelComplete(LevelModel* level, bool wasUsedHint) { OnAfterLevelComplete(level, wasUsedHint); }
};

}  // namespace vellicor::levels
