/*
 * Holds two switches for reporting animations, both off by default on either platform. Describe
 * ties the configuration's keys to the fields, and Validate resets whatever is neither 0 nor 1.
 */
#pragma once

#include "app/config/ParamsCheck.h"
#include "engine/Describe.h"

namespace vellicor::app {

// Which animations are reported, as the configuration has it; 1 is on.
struct AnalyticsFlagsParams {
    int GAnimationEnabled = 0, GStageCelebrationAnimationEnabled = 0;

    static void Describe(auto& fields) {
        fields.template Class<AnalyticsFlagsParams>();
        fields("g_animation_enabled", &AnalyticsFlagsParams::GAnimationEnabled, Public);
        fields("g_stage_celebration_animation_enabled", &AnalyticsFlagsParams::GStageCelebrationAnimationEnabled,
               Public);
    }
    static AnalyticsFlagsParams Android() { return {}; }
    static AnalyticsFlagsParams Ios() { return {}; }

    void Validate(const AnalyticsFlagsParams& defaults) {
        ParamsCheck check("analytics_flags", "AnalyticsFlagsParams");
        // A 2 here goes back to the default 0 and is reported as
        // "AnalyticsFlagsParams.g_animation_enabled"; the other switch keeps its own value.
        check.Range("g_animation_enabled", GAnimationEnabled, defaults.GAnimationEnabled, 0, 1);
        check.Range("g_stage_celebration_animation_enabled", GStageCelebrationAnimationEnabled,
                    defaults.GStageCelebrationAnimationEnabled, 0, 1);
    }
};

}  // namespace vellicor::app
