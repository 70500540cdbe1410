#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// The player's own screen in the menu, behind the tab "Me".
class IProfileScreen : public Object {
public:
    // Returns false if there is nothing to open.
    virtual bool Open() { return false; }
};

}  // namespace vellicor::app
