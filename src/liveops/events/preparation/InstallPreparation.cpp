#include "liveops/events/preparation/InstallPreparation.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/preparation/PreparationAssets.h"

namespace vellicor::preparation {

void InstallPreparationClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<EventPreparationSettings, EventPreparationBannerData, EventPreparationData>();
}

}  // namespace vellicor::preparation
