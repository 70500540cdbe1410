/*
 * Adds the event's component and asset classes to the application's component registry, from
 * settings and banner data to flasks, streams, skeletons and the event screen.
 */
#include "liveops/events/watersort/InstallWaterSort.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/watersort/WaterSortSettings.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"
#include "liveops/events/watersort/screen/WaterSortRewardedAdButton.h"
#include "liveops/events/watersort/ui/WaterSortTemplateHelpers.h"
#include "liveops/events/watersort/ui/WaterSortWinScreenWidgetContent.h"

namespace vellicor::watersort {

// App() and its assets have to exist before this call. The function keeps no state of its own, and
// the classes are named just as template arguments, so no object of them is passed in here.
void InstallWaterSortClasses() {
    // Held by reference, so that the classes land in the application's own registry and not in a
    // copy.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<WaterSortSettingsScriptable, WaterSortEventBannerData, WaterSortEventBundleData>();
    registry.Add<WaterSortWinScreenWidgetContent>();
    registry.Add<WaterSortAnimationSpriteSequence, WaterSortRectVariantSetter, WaterSortEditorEventsInvoker>();

    registry.Add<WaterSortFlasksLayoutBehaviour, WaterSortFlaskBehaviour, WaterSortFlaskMeshEffect>();
    registry.Add<WaterSortFlaskSurface, WaterSortFlaskStreamBehaviour, WaterSortFlaskSplashBehaviour>();
    registry.Add<WaterSortStarParticleSystemBehaviour, WaterSortTweenSequence, WaterSortRulerBehaviour>();
    registry.Add<WaterSortWateringCanSkeletonBehaviour, WaterSortFlowerSkeletonBehaviour>();
    registry.Add<WaterSortEventScreenView, WaterSortRewardedAdButton>();
    registry.Add<WaterSortEventScreenScriptableData, WaterSortEventScreenFlowerScriptableData>();
}

}  // namespace vellicor::watersort
