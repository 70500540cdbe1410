/*
 * Counts down to the start date by server time. Starting subscribes to new times and tries the one
 * already known; each time replaces the timer, and stopping ends both.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsStartConditionDate.h"

#include "liveops/common/CallAfterSeconds.h"
#include "liveops/events/core/common/EventsTimerBehaviour.h"

namespace vellicor::postcardleaderboards {

std::optional<DateTime> PostcardsLeaderboardsStartConditionDate::TryGetStartDate() const {
    if (!IsStarted()) return {};
    // The result is a local reading. At an offset of two hours, 10:00 UTC becomes 12:00, while a
    // local 10:00 stays as it is.
    return FromUnixTimestamp(_startDate) + (_isLocal ? TimeSpan() : events::LocalUtcOffset());
}

void PostcardsLeaderboardsStartConditionDate::OnStart() {
    _clock->OnUpdateServerDateTime.Add(this, &PostcardsLeaderboardsStartConditionDate::OnServerTime);
    OnServerTime();
}

void PostcardsLeaderboardsStartConditionDate::OnStop() {
    _timer.Stop();
    if (_clock) _clock->OnUpdateServerDateTime.RemoveAll(this);
}

void PostcardsLeaderboardsStartConditionDate::OnServerTime() {
    const std::optional<DateTime> serverTime = _clock->ServerTime();
    if (!serverTime) return;
    _timer.Stop();
    // Both sides are local readings, so for a UTC date the offset cancels out.
    const int64_t secondsLeft =
        TryGetStartDate()->UnixSeconds() - (*serverTime + events::LocalUtcOffset()).UnixSeconds();
    if (secondsLeft <= 0) return Reach();
    _timer = liveops::CallAfterSeconds(secondsLeft, WhileAlive(this, [this] { Reach(); }));
}

}  // namespace vellicor::postcardleaderboards
