#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

// Binds the install version and the A/B controller that needs it.
void InstallAbController(core::ContextBase& context);
// Binds the feature table and makes the tunable values readable.
void InstallConfigValues(core::ContextBase& context);
void InstallAbGroups(core::ContextBase& context);

}  // namespace vellicor::app
