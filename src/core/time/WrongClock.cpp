#include "core/time/WrongClock.h"

#include "engine/Application.h"
#include "engine/Preferences.h"

namespace vellicor::core {

namespace {

// On how many days the game has started by a clock that is behind. A right time begins the count anew, also one that the
// network tells only after the start.
struct DaysBehind {
    static constexpr const char* CountKey = "clock_behind_days";
    static constexpr const char* LatestKey = "clock_behind_latest_day";

    DaysBehind() {
        const int64_t now = LocalNowSeconds();
        const auto today = static_cast<int32_t>(now / (24 * 60 * 60));
        Preferences& preferences = App().GetPreferences();
        Count = preferences.Number(CountKey).value_or(0);
        if (!IsBeforeThisGame(now) || preferences.Number(LatestKey) == today) return;
        preferences.Set(CountKey, ++Count);
        preferences.Set(LatestKey, today);
    }

    void BeginAnewIfRight() {
        if (Count == 0 || IsBeforeThisGame(LocalNowSeconds())) return;
        Count = 0;
        App().GetPreferences().Delete(CountKey);
        App().GetPreferences().Delete(LatestKey);
    }

    int Count = 0;
};

}  // namespace

bool IsClockBehind(int64_t now) {
    DaysBehind& days = App().Shared<DaysBehind>();
    days.BeginAnewIfRight();
    return IsBeforeThisGame(now) && days.Count < 3;
}

}  // namespace vellicor::core
