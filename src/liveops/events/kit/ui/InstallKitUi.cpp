/*
 * Adds the shared component and data classes to the component registry that belongs to the
 * application's assets. The application and its assets must therefore exist before the call, and
 * the call belongs before anything that looks these classes up in the registry.
 */
#include "liveops/events/kit/ui/InstallKitUi.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/kit/lasting/ui/LastingBanner.h"
#include "liveops/events/kit/ui/EventBanner.h"
#include "liveops/events/kit/ui/EventSkin.h"
#include "liveops/events/kit/ui/EventUiAssets.h"
#include "liveops/events/kit/ui/GetMorePopup.h"
#include "liveops/events/kit/ui/IncomeStack.h"
#include "liveops/events/kit/ui/MovesCounter.h"
#include "liveops/events/kit/ui/SpendFlight.h"
#include "liveops/events/kit/ui/StepNotice.h"

namespace vellicor::events {

void InstallKitUiClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<EventBanner, EventCountdown, MovesCounter, GetMorePopup, EventAppIcon>();
    registry.Add<EventSkinned, IncomeStack, SpendFlight, StepNoticeView>();
    registry.Add<EventArtScriptableData, EventAppIconScriptableData, EventPopupScriptableData>();
    // It comes from another folder, but is registered along with the shared classes.
    registry.Add<LastingBanner>();
    registry.Add<EventRewardsSliderPagesScriptable>();
}

}  // namespace vellicor::events
