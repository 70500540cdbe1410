#pragma once

#include "engine/Object.h"

namespace vellicor::levels {

class LevelModel;

// What the board asks of those who keep the levels' content on the device. On its own it keeps everything.
class ILevelAssets : public Object {
public:
    virtual void DeleteLevelDelayed(LevelModel& completedLevel) {}
};

}  // namespace vellicor::levels
