#pragma once

#include "ui/cards/JexoWidgetData.h"

namespace vellicor::adapters {

// The goals' card asks its module for everything, so its data holds nothing but an id.
struct TodaysGoalsWidgetControllerData : ui::cards::JexoAbstractWidgetControllerData {
    TodaysGoalsWidgetControllerData()
        : JexoAbstractWidgetControllerData(core::JexoId(2000, 1, 1),
                                           std::make_shared<ui::cards::JexoWidgetAnalyticsData>()) {}
};

}  // namespace vellicor::adapters
