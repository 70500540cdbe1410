#pragma once

#include <optional>
#include <span>

#include "liveops/events/watersort/records/WaterSortLevels.h"

namespace vellicor::watersort {

struct Pour {
    size_t From = 0, To = 0;  // positions in the level
};

// Returns pours that sort the flasks without a shuffle, or null if there are none. The solution is short, but not
// always the shortest. The build proves every level with this, and the tours play by it.
std::optional<std::vector<Pour>> Solve(std::span<const WaterSortLevelFlaskDataModel> flasks, uint32_t capacity);

}  // namespace vellicor::watersort
