#pragma once

#include "liveops/ModuleContext.h"

namespace vellicor::goals {

class TodaysGoalsController;

// The services that the goals' screens look up. TodaysGoalsController::BindServices lists them.
using TodaysGoalsContext = liveops::ModuleContext<TodaysGoalsController>;

}  // namespace vellicor::goals
