#pragma once

#include "ui/controls/CountdownFormatter.h"

namespace vellicor::goals {

// Writes the time that is left for the goals: "5h 07m", and "0m 59s" in the last minute.
class TodaysGoalsTimerFormatter : public ui::CountdownFormatter {
public:
    TodaysGoalsTimerFormatter()
        : CountdownFormatter({.Keys = {"", "um_tg_banner_timer_h", "um_tg_banner_timer_m", "um_tg_banner_timer_s"},
                              .HoursFrom = TimeSpan(0, 1, 0)}) {}
};

}  // namespace vellicor::goals
