#pragma once

#include "engine/Object.h"

namespace vellicor::levels {

// Records that the current level is completed and tells everybody who has to know, in a fixed order.
class LevelCompletedCommand : public Object {
public:
    void Execute();
};

}  // namespace vellicor::levels
