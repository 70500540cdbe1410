#pragma once

#include "desktop/Scenario.h"

namespace vellicor::desktop {

// Starts the device's modules, the servers and the game in the running application.
void Launch(const Scenario& scenario = {});

// To give a new data folder the scenario's progress: launch, run frames until HaveServicesStarted, call
// StoreProgress, and end the application.
bool HaveServicesStarted();
void StoreProgress(const Scenario& scenario);

}  // namespace vellicor::desktop
