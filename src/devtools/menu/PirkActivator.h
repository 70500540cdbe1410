#pragma once

#include "engine/Namespaces.h"

namespace vellicor::devtools {

// Switches the menu on if the run's first configuration document says "pirk_enabled", and reports that once a device.
struct PirkActivator {
    static void Initialize();  // decides as soon as the configuration has arrived
};

}  // namespace vellicor::devtools
