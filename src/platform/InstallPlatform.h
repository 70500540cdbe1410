#pragma once

namespace vellicor::platform {

// Makes the components of the device known to templates and its log tags to the debug menu, and opens the way for events.
// Once, when the application has started.
void InstallPlatform();

}  // namespace vellicor::platform
