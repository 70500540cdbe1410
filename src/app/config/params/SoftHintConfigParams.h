#pragma once

#include <string>

#include "engine/Describe.h"

namespace vellicor::app {

// Hints that show the way in two stages, as the configuration has them.
struct SoftHintConfigParams {
    int Enabled = 0;                     // 1 is on
    int Stage1 = 1;                      // 1: a flare, 2: the deck scrolls
    int Stage2 = 1;                      // 1: a finger, 2: a beam of light
    std::string ButtonPosition = "top";  // of the second stage: with the hint button, or at the "bottom"
    float TipHideDelay = 3;              // seconds
    int TipRepeatDays = 7;               // since the last such hint

    static void Describe(auto& fields) {
        fields.template Class<SoftHintConfigParams>();
        fields("enabled", &SoftHintConfigParams::Enabled, Public);
        fields("stage1", &SoftHintConfigParams::Stage1, Public);
        fields("stage2", &SoftHintConfigParams::Stage2, Public);
        fields("button_position", &SoftHintConfigParams::ButtonPosition, Public);
        fields("tip_hide_delay", &SoftHintConfigParams::TipHideDelay, Public);
        fields("tip_repeat_days", &SoftHintConfigParams::TipRepeatDays, Public);
    }
    static SoftHintConfigParams Android() { return {}; }
    static SoftHintConfigParams Ios() { return {}; }

    void Validate(const SoftHintConfigParams& defaults) {
        if (Enabled < 0 || Enabled > 1) Enabled = defaults.Enabled;
        if (Stage1 < 1 || Stage1 > 2) Stage1 = defaults.Stage1;
        if (Stage2 < 1 || Stage2 > 2) Stage2 = defaults.Stage2;
        if (ButtonPosition != "top" && ButtonPosition != "bottom") ButtonPosition = defaults.ButtonPosition;
        if (!(TipHideDelay > 0)) TipHideDelay = defaults.TipHideDelay;
        if (TipRepeatDays < 0) TipRepeatDays = defaults.TipRepeatDays;
    }
};

}  // namespace vellicor::app
