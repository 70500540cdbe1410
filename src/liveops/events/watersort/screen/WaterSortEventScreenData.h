#pragma once

#include "liveops/events/watersort/records/WaterSortEventDataModel.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenScriptableData.h"
#include "liveops/events/watersort/screen/WaterSortFlowerSkeletonBehaviour.h"

namespace vellicor::watersort {

class WaterSortEvent;

// What the event screen is opened with.
struct WaterSortEventScreenData {
    std::shared_ptr<WaterSortEvent> Ev;
    std::shared_ptr<const WaterSortEventScreenScriptableData> ScriptableData;
    std::shared_ptr<const WaterSortEventScreenFlowerScriptableData> FlowerScriptableData;
    std::shared_ptr<WaterSortEventLevelProgressDataModel> Level;  // the first one shown
    std::string Placement;
    bool IsFromWinScreen = false;
    bool UseOpenFade = true;
    Ease OpenFadeEase = Ease::InOutQuad;
    float OpenFadeDuration = 0.3f;
    Action OnAnimationDone;          // called when the screen has appeared
    bool UseRewardedModule = false;  // a player without moves is offered a video
    bool IsOverride = false;
    int OverrideIndex = 0;
};

}  // namespace vellicor::watersort
