#pragma once

#include "app/config/ParamsCheck.h"
#include "engine/Describe.h"

namespace vellicor::app {

// Whether completed stages are celebrated, and more with every stage, as the configuration has it; 1 is on.
struct StageCelebrationParams {
    int Enabled = 0, Escalation = 0;

    static void Describe(auto& fields) {
        fields.template Class<StageCelebrationParams>();
        fields("enabled", &StageCelebrationParams::Enabled, Public);
        fields("escalation", &StageCelebrationParams::Escalation, Public);
    }
    static StageCelebrationParams Android() { return {}; }
    static StageCelebrationParams Ios() { return {}; }

    void Validate(const StageCelebrationParams& defaults) {
        ParamsCheck check("stage_celebration", "StageCelebrationParams");
        check.Range("enabled", Enabled, defaults.Enabled, 0, 1);
        check.Range("escalation", Escalation, defaults.Escalation, 0, 1);
    }
};

}  // namespace vellicor::app
