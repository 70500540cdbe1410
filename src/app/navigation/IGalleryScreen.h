#pragma once

#include "engine/Object.h"

namespace vellicor::app {

// The gallery's own screen in the menu.
class IGalleryScreen : public Object {
public:
    virtual void Open() {}
    virtual bool IsOnTop() { return false; }
    // True while it is hidden under another window; it then comes back without the loading window.
    virtual bool IsDisabled() { return false; }
};

}  // namespace vellicor::app
