#include "liveops/events/watersort/InstallWaterSort.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/watersort/WaterSortSettings.h"
#include "liveops/events/watersort/ui/WaterSortWinScreenWidgetContent.h"

namespace vellicor::watersort {

void InstallWaterSortClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<WaterSortSettingsScriptable, WaterSortEventBannerData, WaterSortEventBundleData>();
    registry.Add<WaterSortWinScreenWidgetContent>();
}

}  // namespace vellicor::watersort
