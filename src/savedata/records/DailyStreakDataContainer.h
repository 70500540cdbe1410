#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// On how many days in a row the player has played, and the last of them.
class DailyStreakDataContainer {
public:
    int Streak = 0;
    DateTime LastStreakDate() const { return FromUnixTimestamp(_lastStreakDate); }
    void SetLastStreakDate(DateTime date) { _lastStreakDate = ToUnixTimestamp(date); }

    static void Describe(auto& fields) {
        fields.template Class<DailyStreakDataContainer>(ClassId(46), ContainerId(36));
        fields("Streak", &DailyStreakDataContainer::Streak, At(0));
        fields("LastStreakDate", &DailyStreakDataContainer::_lastStreakDate, At(1));
    }

private:
    uint32_t _lastStreakDate = 0;
};

class DailyStreakDataWrapper final : public SaveFile<DailyStreakDataWrapper, DailyStreakDataContainer> {
public:
    static constexpr const char* FileName = "daily_streak_data";
};

}  // namespace vellicor::savedata
