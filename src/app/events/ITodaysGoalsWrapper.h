#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// Today's goals, as the first scene needs them.
class ITodaysGoalsWrapper : public Object {
public:
    // Called once a run, when the regular catalogue is there.
    virtual void Init() {}
};

}  // namespace vellicor::app
