#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::app {

// Today's goals, as the game's screens need them.
class ITodaysGoalsWrapper : public Object {
public:
    // Called once a run, when the regular catalogue is there.
    virtual void Init() {}
    // Whether the win screen of this level shows the goals' card.
    virtual bool IsWidgetAvailableForGameType(levels::LevelModelData&) { return false; }
};

}  // namespace vellicor::app
