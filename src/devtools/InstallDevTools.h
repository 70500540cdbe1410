#pragma once

#include "core/di/ContextBase.h"

namespace vellicor::devtools {

void InstallDevToolsClasses();
// Adds the game's pages, and switches the menu on if the configuration asks for it.
void InstallDebugMenu(core::ContextBase& context);

}  // namespace vellicor::devtools
