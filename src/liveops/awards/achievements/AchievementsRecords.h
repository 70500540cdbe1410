/*
 * Defines the three records that the achievements keep on the device, and opens them as files in
 * one common directory. Each record names its own file and describes its fields to the storage,
 * which is all that the opening template needs from it.
 */
#pragma once

#include <string_view>

#include "core/extensions/OrderedMap.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/DateTime.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::awards {

struct AchievementsData {
    static constexpr const char* FileName = "achievements_data";

    // Keyed by what TypeId() returns, so a kind whose TypeId() changes no longer finds its old
    // value.
    OrderedMap<std::string, float> SavedProgressByTypeId;
    // Ids found here are taken from their kinds at the next start and are not reported again.
    std::vector<int32_t> CompletedAchievementIdHashes;

    static void Describe(auto& fields) {
        fields.template Class<AchievementsData>(ClassId(1), ContainerId(1));
        fields("SavedProgressByTypeId", &AchievementsData::SavedProgressByTypeId, At(1));
        fields("CompletedAchievementIdHashes", &AchievementsData::CompletedAchievementIdHashes, At(2));
    }
};

struct ClockData {
    static constexpr const char* FileName = "clock_data";

    float CurrentPlaytimeMinutes = 0;
    // 0 marks a new record; the clock replaces it with the current day when it is constructed.
    int32_t LastLoginDateHash = 0;

    static void Describe(auto& fields) {
        fields.template Class<ClockData>(ClassId(2), ContainerId(2));
        fields("CurrentPlaytimeMinutes", &ClockData::CurrentPlaytimeMinutes, At(1));
        fields("LastLoginDateHash", &ClockData::LastLoginDateHash, At(2));
    }
};

struct EventParticipateData {
    static constexpr const char* FileName = "participate_data";

    // Must stay in ascending order for the binary search. Event ids are stored as they are,
    // tournament ids as string hashes.
    std::vector<int32_t> SortedParticipatedIdHashes;
    OrderedMap<uint32_t, uint32_t> FinishDateUnixSecByLaunchedEventId;  // 0 while the date is unknown

    static void Describe(auto& fields) {
        fields.template Class<EventParticipateData>(ClassId(3), ContainerId(3));
        fields("SortedParticipatedIdHashes", &EventParticipateData::SortedParticipatedIdHashes, At(1));
        fields("FinishDateUnixSecByLaunchedEventId", &EventParticipateData::FinishDateUnixSecByLaunchedEventId, At(2));
    }
};

// Copies of the pointer share one record, so a change made through one is seen through the others.
template <class Record>
using AchievementsFile = std::shared_ptr<storage::LazyDataWrapper<Record>>;

template <class Record>
AchievementsFile<Record> OpenAchievementsFile(storage::LocalStorage& storage) {
    return storage.CreateDataWrapper<storage::LazyDataWrapper<Record>>(
        ApplicationUtils::OpsSaveDirectory() + "/com.talvenor.achievements", Record::FileName);
}

// The records hold the results of these two, so they must never change.
int32_t StringHash(std::string_view text);
int32_t DayHash(const DateTime& time);

}  // namespace vellicor::awards
