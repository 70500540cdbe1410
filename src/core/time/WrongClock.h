#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

// The clock of a device can be wrong for a while: years ahead, or behind after an empty battery. What was stored
// meanwhile must not hold a feature up for years once the clock is right again.
// All times are seconds since 1970, local or universal.
namespace vellicor::core {

// Whether a stored time comes from a clock that had lost the time altogether. Only the few that can't be told from a
// true time by what follows ask for this.
inline bool IsLostTime(int64_t seconds) {
    constexpr int64_t FirstDay2020 = 1'577'836'800;
    return seconds < FirstDay2020;
}

inline bool IsBeforeThisGame(int64_t seconds) {
    constexpr int64_t FirstDay2026 = 1'767'225'600;
    return seconds < FirstDay2026;
}

inline int64_t LocalNowSeconds() {
    return ToUnixTimestamp64(ETime::Now());
}

// Whether the clock, which shows this time, is certainly behind: there was no game then. It can't judge what is stored,
// and nothing that lasts should begin by it. Nobody may ever set it, though, so it is believed from its third day on.
bool IsClockBehind(int64_t now = LocalNowSeconds());

inline bool IsAhead(int64_t stored, int64_t now) {
    constexpr int64_t SecondsPerDay = 24 * 60 * 60;  // leaves room for travellers
    return stored > now + SecondsPerDay;
}

// Whether a start, a purchase or a first day that was stored can be true: it must not lie more than a day after now.
inline bool IsBelievable(int64_t stored, int64_t now) {
    return !IsAhead(stored, now) || IsClockBehind(now);
}

// Moves a time that can't be true to now, and returns whether it did. 0 stands for a moment that has not come yet.
template <class Seconds>
bool MoveToNowIfWrong(Seconds& stored, int64_t now = LocalNowSeconds()) {
    if (stored == 0 || IsBelievable(stored, now)) return false;
    stored = static_cast<Seconds>(now);
    return true;
}

}  // namespace vellicor::core
