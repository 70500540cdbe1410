#pragma once

#include "core/di/ContextBase.h"

namespace vellicor::devtools {

void InstallDevToolsClasses();
// Adds the game's pages. The menu is switched on after the first scene, if the configuration asks for it.
void InstallDebugMenu(core::ContextBase& context);

}  // namespace vellicor::devtools
