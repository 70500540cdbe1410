#pragma once

namespace vellicor::devtools {

// Registers the menu's views and controls. Its pages register their own.
void InstallMenuClasses();

}  // namespace vellicor::devtools
