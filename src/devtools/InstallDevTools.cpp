/*
 * Gathers the set-up of the developer tools in two entry points. One passes on to the installers
 * of the classes, and the other fills the menu.
 */
#include "devtools/InstallDevTools.h"

#include "core/log/ELog.h"
#include "devtools/InstallGameTools.h"
#include "devtools/menu/InstallMenu.h"
#include "devtools/menu/PirkActivator.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/pages/InstallPages.h"
#include "devtools/native_pages/NativePages.h"
#include "devtools/native_pages/SyncCloudDebugVc.h"

namespace vellicor::devtools {

void InstallDevToolsClasses() {
    InstallMenuClasses();
    InstallPagesClasses();
    InstallNativePagesClasses();
    InstallGameToolsClasses();
}

void InstallDebugMenu(core::ContextBase&) {
    // The log tag and the pages, the game's own included, are in place before the activator is
    // initialized at the end.
    ELog::Declare(ELogAttribute(PirkController::Tag));
    PirkController::Add(std::make_shared<PirkWrappersDev>());
    PirkController::Add(std::make_shared<PirkWrappersQA>());
    PirkController::Add(std::make_shared<PirkSyncItem>());
    AddGamePages();
    PirkActivator::Initialize();
}

}  // namespace vellicor::devtools
