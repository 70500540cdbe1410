#pragma once

namespace vellicor::devtools {

// Tells the assets about the components of the built-in pages and of the native modules' pages.
void InstallPagesClasses();

}  // namespace vellicor::devtools
