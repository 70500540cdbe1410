#pragma once

#include <functional>

#include "engine/Object.h"

namespace vellicor::game {

// Paper that covers the screen. Without it nothing is covered.
class IFadedPaper : public Object {
public:
    virtual void Show(float duration, std::function<void()> onComplete = {}) {
        if (onComplete) onComplete();
    }
};

}  // namespace vellicor::game
