#pragma once

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::watersort {

const events::TimedTypeInfo& WaterSortType();

// The sounds of an event's resources package, by their ids.
enum class Sounds {
    WaterSortFlowerGrow,
    WaterSortFinalFlowerGrow,
    WaterSortSelectFlask,
    WaterSortSelectWrongFlask,
    WaterSortPour,
    WaterSortPour3,
    WaterSortFullFlask,
    WaterSortWateringCanBar,
    WaterSortWateringCan,
    WaterSortPouringFlower,
    WaterSortCoin,
};

}  // namespace vellicor::watersort
