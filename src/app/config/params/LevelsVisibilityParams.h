#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::app {

// How the gallery shows levels that are still locked, and which catalogue players get by their speed, as the
// configuration has it; 1 is on.
struct LevelsVisibilityParams {
    int LevelsVisibility = 0, LevelsSegmentation = 0;
    // Seconds: below the first a player belongs to segment 1, from the last on to segment 5.
    int SegmentThreshold1 = 2100, SegmentThreshold2 = 2700, SegmentThreshold3 = 3300, SegmentThreshold4 = 4200;
    std::vector<std::string> Segmentation;  // "s2:17" gives segment 2 the catalogue 17

    static void Describe(auto& fields) {
        fields.template Class<LevelsVisibilityParams>();
        fields("levels_visibility", &LevelsVisibilityParams::LevelsVisibility, Public);
        fields("levels_segmentation", &LevelsVisibilityParams::LevelsSegmentation, Public);
        fields("segment_threshold_1", &LevelsVisibilityParams::SegmentThreshold1, Public);
        fields("segment_threshold_2", &LevelsVisibilityParams::SegmentThreshold2, Public);
        fields("segment_threshold_3", &LevelsVisibilityParams::SegmentThreshold3, Public);
        fields("segment_threshold_4", &LevelsVisibilityParams::SegmentThreshold4, Public);
        fields("segmentation", &LevelsVisibilityParams::Segmentation, Public);
    }
    static LevelsVisibilityParams Android() { return {}; }
    static LevelsVisibilityParams Ios() { return {}; }

    void Validate(const LevelsVisibilityParams& defaults) {
        if (LevelsVisibility < 0 || LevelsVisibility > 1) LevelsVisibility = defaults.LevelsVisibility;
        if (LevelsSegmentation < 0 || LevelsSegmentation > 1) LevelsSegmentation = defaults.LevelsSegmentation;
        int below = 0;  // each threshold lies above the one before
        for (int LevelsVisibilityParams::*threshold :
             {&LevelsVisibilityParams::SegmentThreshold1, &LevelsVisibilityParams::SegmentThreshold2,
              &LevelsVisibilityParams::SegmentThreshold3, &LevelsVisibilityParams::SegmentThreshold4}) {
            if (this->*threshold <= below) this->*threshold = defaults.*threshold;
            below = this->*threshold;
        }
    }
};

}  // namespace vellicor::app
