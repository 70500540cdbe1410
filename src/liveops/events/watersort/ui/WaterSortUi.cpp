/*
 * Connects water sort to the kit's interface: rules handed to the base class at construction,
 * asset paths, and the opening and closing of the game screen. Both the paths and the screen
 * depend on the event's bundle. Without one, the paths stay those shared by the moves events, and
 * the screen doesn't open. OpenScreen gathers all that the screen needs before it asks for a
 * window, so a failed step leaves nothing half open.
 */
#include "liveops/events/watersort/ui/WaterSortUi.h"

#include "liveops/events/kit/ui/MovesEventUiPaths.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenController.h"

namespace vellicor::watersort {

namespace {

const events::EventUiRules& WaterSortUiRules() {
    // Built on the first call and shared from then on, so the returned reference stays valid for
    // the rest of the run.
    static const events::EventUiRules rules{
        .ColorPrefix = "um_sort_",
        .Sorting = {.Promo = 1, .Locked = 1},
        .PopsUpOnWinScreen = true,
        .AlertWaitsForClick = true,
        .LockedSliderShowsLast = true,
        .GetMore = {.ScreenId = "g_get_more_moves", .Placement = "g_event_screen", .HeightAfterText = 156},
        .Banner = {.LocksAfterFinishPopup = false, .ReportsPendingUnlock = true}};
    return rules;
}

}  // namespace

WaterSortUi::WaterSortUi(WaterSortController& controller)
    : EventTypeUi(controller, WaterSortUiRules()), _waterSort(controller) {}

events::EventUiPaths WaterSortUi::Paths(const events::KitEvent& event) const {
    const auto& own = event.As<WaterSortEvent>();
    events::EventUiPaths paths = events::MovesEventUiPaths(own);
    // The bundle replaces just these three paths; the others keep the values set above.
    if (const auto& bundle = own.Bundle()) {
        paths.GetMoreContent = bundle->MoreMovesPopupContentPath;
        paths.LockedPopup = bundle->GradualLaunchLockedPopupScriptable;
        paths.PromoArt = bundle->PromoWidgetDataPath;
    }
    return paths;
}

std::shared_ptr<Sprite> WaterSortUi::DefaultAppIcon() const {
    return _waterSort.Settings().AppIconForPopups;
}

// True only if a window was opened. A missing windows manager, bundle or asset ends in a silent
// false, while a missing level also shows the player an alert.
bool WaterSortUi::OpenScreen(events::KitEvent& event, const ScreenRequest& request) {
    using enum events::EventPackageType;
    auto& own = event.As<WaterSortEvent>();
    ui::IWindowsManager* windows = Ui().GetWindowsManager();
    if (!windows || !own.Bundle()) return false;
    const WaterSortEventBundleData& bundle = *own.Bundle();
    const auto skin = own.Load<WaterSortEventScreenScriptableData>(Resources, bundle.EventScreenScriptableDataPath);
    const auto flower =
        own.Load<WaterSortEventScreenFlowerScriptableData>(Resources, bundle.EventScreenFlowerScriptableDataPath);
    if (!skin || !flower) return false;

    // The level is requested with the number of colours in the skin, so the skin has to be loaded
    // and checked before this line.
    const auto level = own.Progress().GetActualLevelSave(skin->FlaskColorsData.Colors.size());
    if (!level) {
        ShowAlert(event, {.Type = events::EventsAlertPopupType::SomethingWrong, .Placement = request.Placement});
        return false;
    }

    // The skin goes in twice, once for the common part of the screen and once as the water sort
    // data, and both refer to the same object.
    const WaterSortEventScreenData data{.Screen = {.Ev = Shared(&own),
                                                   .Settings = Shared(&_waterSort.Settings()),
                                                   .Skin = skin,
                                                   .Placement = request.Placement,
                                                   .IsFromWinScreen = request.IsFromWinScreen,
                                                   .OnAnimationDone = request.OnAnimationDone,
                                                   .UseRewardedModule = bundle.UseRewardedModule,
                                                   .Sorting = Ui().GetOverrideSettings()},
                                        .ScriptableData = skin,
                                        .FlowerScriptableData = flower,
                                        .Level = level};
    return windows->Open<WaterSortEventScreenController>(data, false) != nullptr;
}

// The kind of window is ignored, because there is just one screen to close here.
void WaterSortUi::CloseScreen(events::EventWindow) {
    Ui().CloseCommon<WaterSortEventScreenController>(true);
}

}  // namespace vellicor::watersort
