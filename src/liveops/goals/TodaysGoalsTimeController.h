#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"
#include "engine/Component.h"

namespace vellicor::goals {

// The module's clock. Everything that happens once a day is keyed by its day number: the Unix time of the local
// midnight, with no time zone applied.
class TodaysGoalsTimeController : public Component {
public:
    static constexpr uint32_t SecondsPerDay = 86'400;

    static void Describe(auto& fields) { fields.template Class<TodaysGoalsTimeController, Component>(); }

    Event<> DateChanged;  // also when the clock is set back
    Event<> HourChanged;  // follows DateChanged at midnight

    DateTime Today() const { return _cachedTodayDate; }
    uint32_t TodayBinary() const { return ToUnixTimestamp(_cachedTodayDate); }
    // Whether a reward that was handed out on this day is still today's. Tomorrow's is, so that a clock that steps back
    // over midnight, as on a journey west, doesn't give both days a second one.
    bool CountsAsToday(int64_t day) const { return day == TodayBinary() || day == TodayBinary() + SecondsPerDay; }
    DateTime Now() const { return ETime::Now(); }
    uint32_t NowBinary() const { return ToUnixTimestamp(Now()); }

    // Catches up with the device's clock. This happens by itself once a second.
    void CheckTime();

    void OnCreated() override;

private:
    Routine Timer();

    DateTime _cachedTodayDate;
    int _cachedHour = 0;
};

}  // namespace vellicor::goals
