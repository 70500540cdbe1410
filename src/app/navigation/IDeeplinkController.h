#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// Opens the screen that the link points to by which the game was opened. Without it, links are ignored.
class IDeeplinkController : public Object {
public:
    // Returns true if a link was pending and its screen has opened.
    virtual bool TryOpenScreenFromNativeDeeplink(bool force) { return false; }
};

}  // namespace vellicor::app
