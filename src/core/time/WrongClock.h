#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

// The clock of a device can be wrong for a while: years ahead, or back in 1970 after an empty battery. What was stored
// meanwhile must not hold a feature up for years once the clock is right again.
// All times are seconds since 1970, local or universal.
namespace vellicor::core {

// Whether it lies before there was this game, as on a clock that has lost the time.
inline bool IsLostTime(int64_t seconds) {
    constexpr int64_t FirstDay2020 = 1'577'836'800;
    return seconds < FirstDay2020;
}

// Whether a start, a purchase or a first day that was stored can be true: it must not lie more than a day after now. The
// day leaves room for travellers. A clock that has lost the time can't tell.
inline bool IsBelievable(int64_t stored, int64_t now) {
    constexpr int64_t SecondsPerDay = 24 * 60 * 60;
    return stored <= now + SecondsPerDay || IsLostTime(now);
}

inline int64_t LocalNowSeconds() {
    return ToUnixTimestamp64(ETime::Now());
}

// Moves a time that can't be true to now, and returns whether it did. 0 stands for a moment that has not come yet.
template <class Seconds>
bool MoveToNowIfWrong(Seconds& stored, int64_t now = LocalNowSeconds()) {
    if (stored == 0 || IsBelievable(stored, now)) return false;
    stored = static_cast<Seconds>(now);
    return true;
}

}  // namespace vellicor::core
