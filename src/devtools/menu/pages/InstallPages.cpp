#include "devtools/menu/pages/InstallPages.h"

#include "devtools/menu/PirkController.h"
#include "devtools/menu/pages/PirkInfoItem.h"
#include "devtools/menu/pages/ab_tests/PirkAbDebugApi.h"
#include "devtools/menu/pages/ab_tests/PirkAbTestsItem.h"
#include "devtools/menu/pages/general/GeneralTools.h"
#include "devtools/menu/pages/general/PirkGeneralItem.h"
#include "devtools/menu/pages/general/PirkViewModifyResources.h"
#include "devtools/menu/pages/general/PirkViewWipeData.h"
#include "devtools/menu/pages/logs/PirkLog.h"
#include "devtools/menu/pages/logs/PirkLogSettings.h"
#include "devtools/menu/pages/logs/PirkLogView.h"
#include "devtools/menu/pages/packages/PirkPackagesView.h"
#include "devtools/menu/pages/reflections/PirkReflectionsView.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::devtools {

void InstallPagesClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PirkViewWipeData, PirkViewModifyResources, PirkViewAppVersion, PirkViewSession, PirkViewSessionNs,
                 PirkViewInstallDate, PirkViewCrashlytics>();
    registry.Add<PirkActionButton, PirkLogView, PirkLogEntry, PirkLogSettings, PirkPackagesView, PirkReflectionsView>();
    registry.Add<PirkAbTestItem, PirkAbTestsView, PlayerDebugServerLink>();
}

// The order is Info, General, Logs, Reflections, AbTests.
void AddBuiltInPages() {
    PirkController::Add(std::make_shared<PirkInfoItem>());
    PirkController::Add(std::make_shared<PirkGeneralItem>());
    PirkController::Add(std::make_shared<PirkLog>());
    PirkController::Add(std::make_shared<PirkReflectionsItem>());
    PirkController::Add(std::make_shared<PirkAbTestsItem>());
}

}  // namespace vellicor::devtools
