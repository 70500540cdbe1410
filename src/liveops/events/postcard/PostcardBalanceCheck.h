#pragma once

#include <string>

#include "liveops/events/kit/stages/StageRecords.h"

namespace vellicor::postcard {

// Returns the rules that a balance breaks, or an empty text. The build asks this too.
std::string BalanceFaults(const events::StageBalance& balance);

}  // namespace vellicor::postcard
