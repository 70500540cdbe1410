#pragma once

#include <functional>

#include "engine/Namespaces.h"
#include "engine/Object.h"

// The segments by which event types choose a balance for the player. They are worked out anew at each call.

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

// Returns 1 to 5, by the levels that were completed in the last week.
int SegmentByActivity(core::IContext& services);
int GetSegmentByLevelsComplete(int levelsComplete);

// Returns 2 once a postcard event of either kind has been won, and 1 before; 0 if the segmentation is switched off.
int PostcardsSegment(core::IContext& services);

// The world map's own configuration says how it sorts players. Its factory binds this, if it has one that is readable.
struct WorldMapSegmentRules : Object {
    int SegmentDays = 0;
    std::function<int(int levelsComplete)> GetSegment;
};
int WorldMapSegment(core::IContext& services);  // 3 without rules, or without a level completed in those days

}  // namespace vellicor::adapters
