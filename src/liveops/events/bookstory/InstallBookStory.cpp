#include "liveops/events/bookstory/InstallBookStory.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/bookstory/BookStoryAssets.h"

namespace vellicor::bookstory {

void InstallBookStoryClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<EventsBookStorySettings, EventsBookStoryBannerData, EventsBookStoryData>();
    registry.Add<EventsBookStorySpritesScriptable, EventsBookStoryRewardsSliderPagesScriptable>();
    registry.Add<EventBookStoryWinScreenWidgetsScriptableData, EventsBookStoryGradualLaunchLockedPopupScriptable>();
}

}  // namespace vellicor::bookstory
