#pragma once

#include "engine/Namespaces.h"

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

// Returns 1 to 5, by the days and bounds of the world map's configuration; 3 if no level was completed in those days.
int WorldMapSegment(core::IContext& services);

}  // namespace vellicor::adapters
