#pragma once

#include "host/NativeModule.h"

// The way to the vibrator through the device's own classes: from the activity to its context, and from there to the
// services of the system. A desk computer has nothing that shakes, so the log tells what a phone would feel.
namespace vellicor::host {

class BuildVersion : public NativeModule {
public:
    BuildVersion();
};

class VibrationEffect : public NativeModule {
public:
    VibrationEffect();
};

class Activity : public NativeObject, public NativeModule {
public:
    Activity();
};

}  // namespace vellicor::host
