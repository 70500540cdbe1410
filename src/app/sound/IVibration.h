#pragma once

#include "engine/Object.h"
#include "presentation/haptics/VibrationController.h"

namespace vellicor::app {

// Feedback that the hand feels, if the player wants it and the device can. On its own it does nothing.
class IVibration : public Object {
public:
    virtual bool IsSupported() { return false; }
    virtual void Vibrate(presentation::VibrationTypes) {}
};

}  // namespace vellicor::app
