#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::app {

// Opens the screen that the link points to by which the game was opened. Without it, links are ignored.
class IDeeplinkController : public Object {
public:
    // Returns true if a link was pending and its screen has opened.
    virtual bool TryOpenScreenFromNativeDeeplink(bool force) { return false; }
    // Is for a platform that hands links over. Here the system keeps the link until it is asked for.
    virtual void SetDeeplink(const std::string& deeplink) {}
};

}  // namespace vellicor::app
