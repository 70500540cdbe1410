#pragma once

#include "engine/Object.h"

namespace vellicor::game {

// The game screen's special animations, each with a switch. On its own all are off.
class IGsAnimations : public Object {
public:
    virtual bool IsWinTransitionEnabled() { return false; }  // the board's frame grows into that of the picture
    virtual void NotifyWinTransitionDisplayed() {}
};

}  // namespace vellicor::game
