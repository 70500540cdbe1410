#pragma once

#include "liveops/ModuleContext.h"

namespace vellicor::daily {

class DailyChallengeController;

// DailyChallengeController::BindServices lists what can be found here.
using DailyChallengeContext = liveops::ModuleContext<DailyChallengeController>;

}  // namespace vellicor::daily
