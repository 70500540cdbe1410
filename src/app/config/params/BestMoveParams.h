#pragma once

#include "engine/Describe.h"

namespace vellicor::app {

// When the game praises a move, as the configuration has it.
struct BestMoveParams {
    int Enabled = 1;
    int DelaySec = 90;        // between two praises, at least
    int BufferThreshold = 0;  // pieces to place in a level before the first

    static void Describe(auto& fields) {
        fields.template Class<BestMoveParams>();
        fields("enabled", &BestMoveParams::Enabled, Public);
        fields("delay_sec", &BestMoveParams::DelaySec, Public);
        fields("buffer_threshold", &BestMoveParams::BufferThreshold, Public);
    }

    static BestMoveParams Android() { return {}; }
    static BestMoveParams Ios() { return {}; }

    // What is out of range is taken from the defaults.
    void Validate(const BestMoveParams& defaults) {
        if (Enabled < 0 || Enabled > 1) Enabled = defaults.Enabled;
        if (DelaySec < 0 || DelaySec > 3600) DelaySec = defaults.DelaySec;
        if (BufferThreshold < 0 || BufferThreshold > 100) BufferThreshold = defaults.BufferThreshold;
    }
};

}  // namespace vellicor::app
