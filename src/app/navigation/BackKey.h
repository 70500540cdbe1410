#pragma once

#include "engine/Event.h"

namespace vellicor::app {

// The device's back key, in all scenes. The scene's context passes it on to the window on top.
struct BackKey {
    // While this is false, the key reaches no window.
    static bool IsEscapeActive();
    static void SetIsEscapeActive(bool isActive);
    // Switches the key off for so many real seconds.
    static void BlockEscapeOnTime(float delay);
    // Raised at every press, also while the key is off.
    static Event<>& OnEscape();
};

}  // namespace vellicor::app
