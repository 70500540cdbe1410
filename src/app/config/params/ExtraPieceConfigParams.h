#pragma once

#include "engine/Describe.h"

namespace vellicor::app {

// The event of extra pieces and their special levels, as the configuration has it.
struct ExtraPieceConfigParams {
    int LevelsAvailability = 1;            // above 0 is on
    int SpecialLevelsCount = 10;           // in an event
    int SpecialLevelsUnlock = 12;          // levels to complete before the first event
    uint32_t EventStartDate = 1772409600;  // 2 March 2026, in Unix seconds
    int Segmentation = 0;  // 0: events of 7 days, 1: by what the player has completed, 2: of 6 days with a day's break

    static void Describe(auto& fields) {
        fields.template Class<ExtraPieceConfigParams>();
        fields("levels_availability", &ExtraPieceConfigParams::LevelsAvailability, Public);
        fields("special_levels_count", &ExtraPieceConfigParams::SpecialLevelsCount, Public);
        fields("special_levels_unlock", &ExtraPieceConfigParams::SpecialLevelsUnlock, Public);
        fields("event_start_date", &ExtraPieceConfigParams::EventStartDate, Public);
        fields("segmentation", &ExtraPieceConfigParams::Segmentation, Public);
    }
    static ExtraPieceConfigParams Android() { return {}; }
    static ExtraPieceConfigParams Ios() { return {.EventStartDate = 1773014400}; }  // a week later

    void Validate(const ExtraPieceConfigParams& defaults) {
        if (SpecialLevelsCount < 1 || SpecialLevelsCount > 100) SpecialLevelsCount = defaults.SpecialLevelsCount;
        if (SpecialLevelsUnlock < 0) SpecialLevelsUnlock = defaults.SpecialLevelsUnlock;
        if (Segmentation < 0 || Segmentation > 2) Segmentation = defaults.Segmentation;
    }
};

}  // namespace vellicor::app
