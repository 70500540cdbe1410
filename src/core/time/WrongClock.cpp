#include "core/time/WrongClock.h"

#include "engine/Application.h"
#include "engine/Preferences.h"

namespace vellicor::core {

namespace {

// On how many days the game has started by a clock that is behind. A start by a right one begins the count anew.
struct DaysBehind {
    static constexpr const char* CountKey = "clock_behind_days";
    static constexpr const char* LatestKey = "clock_behind_latest_day";

    DaysBehind() {
        const int64_t now = LocalNowSeconds();
        const auto today = static_cast<int32_t>(now / (24 * 60 * 60));
        Preferences& preferences = App().GetPreferences();
        if (!IsBeforeThisGame(now)) {
            preferences.Delete(CountKey);
            preferences.Delete(LatestKey);
            return;
        }
        Count = preferences.Number(CountKey).value_or(0);
        if (preferences.Number(LatestKey) == today) return;
        preferences.Set(CountKey, ++Count);
        preferences.Set(LatestKey, today);
    }

    int Count = 0;
};

}  // namespace

bool IsClockBehind(int64_t now) {
    const int days = App().Shared<DaysBehind>().Count;
    return IsBeforeThisGame(now) && days < 3;
}

}  // namespace vellicor::core
