#pragma once

#include "engine/Object.h"

namespace vellicor::game {

// Paper that covers the screen. Without it nothing is covered.
class IFadedPaper : public Object {
public:
    virtual void Show(float duration, Action onComplete = {}) {
        Call(onComplete);
    }
};

}  // namespace vellicor::game
