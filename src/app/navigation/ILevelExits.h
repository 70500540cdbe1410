#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
class LevelModelData;
}  // namespace vellicor::levels

namespace vellicor::app {

// Leads the player from a level back to where it was started.
class ILevelExits : public Object {
public:
    virtual void BackFromGame(levels::LevelModel& level, Action onComplete) = 0;
    virtual void BackFromWin(levels::LevelModelData& level, Action onComplete) = 0;
};

}  // namespace vellicor::app
