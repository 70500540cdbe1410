#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::app {

// Reports how levels load and begin. Without it nobody does.
class ILoadLevelAnalytics : public Object {
public:
    virtual void StartLoadLevel(levels::LevelModel&) {}
    virtual void SendAnalytics(levels::LevelModel&) {}  // once it is on the screen
};

}  // namespace vellicor::app
