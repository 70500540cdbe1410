#pragma once

#include "engine/Rectangle.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::game {

// Moves the continue button's container to where the next screen wants it. By itself it leaves it where it is.
class IContinueButtonPlace : public Object {
public:
    virtual void Apply(levels::LevelModelData& level, Rectangle& container) {}
};

}  // namespace vellicor::game
