#pragma once

#include "core/time/ETime.h"
#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::retention {

// When a reminder may disturb the player. All times are local.
struct NotificationTimeRules {
    static bool IsSilentTime(DateTime time) { return time.Hour() < 10 || time.Hour() > 21; }
    static DateTime GetPrimeTime(DateTime day) { return day.Date() + TimeSpan(18, 58, 0); }
    static DateTime GetSessionStartTime() { return ETime::Now().AddSeconds(-App().GetClock().RealTime()); }
};

}  // namespace vellicor::retention
