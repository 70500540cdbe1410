#include "devtools/menu/pages/InstallPages.h"

#include "devtools/menu/pages/general/GeneralTools.h"
#include "devtools/menu/pages/general/PirkViewModifyResources.h"
#include "devtools/menu/pages/general/PirkViewWipeData.h"
#include "devtools/menu/pages/logs/PirkLogSettings.h"
#include "devtools/menu/pages/logs/PirkLogView.h"
#include "devtools/menu/pages/packages/PirkPackagesView.h"
#include "devtools/menu/pages/reflections/PirkReflectionsView.h"
#include "devtools/native_pages/PirkWrapperView.h"
#include "devtools/native_pages/SyncCloudDebugVc.h"
#include "devtools/native_pages/WrapperSmallViewSettings.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::devtools {

void InstallPagesClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PirkViewWipeData, PirkViewModifyResources, PirkViewAppVersion, PirkViewSession, PirkViewSessionNs,
                 PirkViewInstallDate, PirkViewCrashlytics>();
    registry.Add<PirkActionButton, PirkLogView, PirkLogEntry, PirkLogSettings, PirkPackagesView, PirkReflectionsView>();
    registry.Add<PirkWrapperTopPanel, WrapperUiSettingsView, SyncCloudDebugVc, SyncDebugSaveItem>();
}

}  // namespace vellicor::devtools
