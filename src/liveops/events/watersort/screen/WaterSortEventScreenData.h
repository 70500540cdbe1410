#pragma once

#include "liveops/events/kit/ui/MovesScreenView.h"
#include "liveops/events/watersort/records/WaterSortEventDataModel.h"
#include "liveops/events/watersort/screen/WaterSortEventScreenScriptableData.h"
#include "liveops/events/watersort/screen/WaterSortFlowerSkeletonBehaviour.h"

namespace vellicor::watersort {

// What the event screen is opened with.
struct WaterSortEventScreenData {
    events::MovesScreenData Screen;
    std::shared_ptr<const WaterSortEventScreenScriptableData> ScriptableData;
    std::shared_ptr<const WaterSortEventScreenFlowerScriptableData> FlowerScriptableData;
    std::shared_ptr<WaterSortEventLevelProgressDataModel> Level;  // the first one shown
};

}  // namespace vellicor::watersort
