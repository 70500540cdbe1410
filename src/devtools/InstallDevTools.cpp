#include "devtools/InstallDevTools.h"

#include "devtools/menu/InstallMenu.h"
#include "devtools/menu/PirkActivator.h"

namespace vellicor::devtools {

void InstallDevToolsClasses() {
    InstallMenuClasses();
}

void InstallDebugMenu(core::ContextBase&) {
    PirkActivator::Initialize();
}

}  // namespace vellicor::devtools
