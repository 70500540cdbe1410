/*
 * Spells out stored data of older versions byte by byte, for tests of the code that reads it. Each
 * function writes an object with id 1 that leads to the others by their ids, and a reference may
 * come before the record it names. A class gives its field names and their types first and then
 * the values in the same order, so a field added in one place must be added in the others too.
 */
#pragma once

#include "engine/DateTime.h"
#include "tests/storage/legacy/NrbfStream.h"

// What older versions have left in the cloud, each for the module that reads it.
namespace vellicor::tests {

// The daily challenge since October 2025, with its first two days at 1 and 0.25.
inline storage::Bytes LegacyDailyChallenge() {
    const std::string raw = std::to_string(DateTime(2025, 10, 9).Ticks());
    NrbfStream old;
    old.Raw({12}).Put(2).Text("Game");
    old.Raw({5}).Put(1).Text("SyncDcDataModel").Put(1).Text("Data").Raw({2}).Put(2).Reference(3);
    old.Raw({5}).Put(3).Text("DailyChallengeCommonData").Put(4).Text("InstallDateRaw").Text("FirstMonthRaw");
    old.Text("IsTutorialShown").Text("Months").Raw({1, 1, 0, 2, 1}).Put(2);
    // The text of the install date is written once, with the id 4, and the first month refers to
    // it. Both fields therefore hold the same day.
    old.String(4, raw).Reference(4).Raw({1}).Reference(5);
    old.Raw({4}).Put(5).Text("Dictionary`2").Put(1).Text("KeyValuePairs").Raw({2}).Reference(6);
    old.Raw({7}).Put(6).Raw({0}).Put(1).Put(1).Raw({3}).Text("KeyValuePair`2");
    old.Raw({4}).Put(-7).Text("KeyValuePair`2").Put(2).Text("key").Text("value").Raw({1, 2});
    // The way to the days is 3, 5, 6, the pair -7 with the key 10_2025, then 9 and its array 10.
    old.String(8, "10_2025").Reference(9);
    old.Raw({5}).Put(9).Text("DailyChallengeMonthData").Put(1).Text("_days").Raw({7, 11}).Put(2).Reference(10);
    // The count of 2 has to match the two floats that follow, or the reader would take the wrong
    // bytes for the next record.
    old.Raw({15}).Put(10).Put(2).Raw({11}).Put<float>(1).Put<float>(0.25f).Raw({11});
    return old.Bytes;
}

// Today's goals, with 77 pieces placed. The day is in Unix seconds.
inline storage::Bytes LegacyGoals(uint32_t today) {
    NrbfStream old;
    old.Raw({12}).Put(2).Text("Game");
    old.Raw({5}).Put(1).Text("SyncTodaysGoalsDataModel").Put(1).Text("Data").Raw({2}).Put(2).Reference(3);
    old.Raw({5}).Put(3).Text("TodaysGoalsSyncData").Put(3).Text("Data").Text("ActualSegmentControllerTasks");
    old.Text("ActualFirstGoalProgress").Raw({2, 2, 0, 11}).Put(2).Reference(4).Reference(5).Put<float>(1);
    old.Raw({5}).Put(4).Text("TodaysGoalsData").Put(2).Text("ActualDate").Text("ActualModel").Raw({0, 2, 15}).Put(2);
    // The same day is stored in four bytes here and in eight in the object below. Each width has
    // to fit the type given for the field, or everything after it is read from the wrong place.
    old.Put<uint32_t>(today).Reference(6);
    old.Raw({5}).Put(5).Text("TodaysGoalsActualTasks").Put(1).Text("Date").Raw({0, 9}).Put(2).Put<int64_t>(today);
    old.Raw({5}).Put(6).Text("TodaysGoalsModel").Put(1).Text("EventsData").Raw({2}).Put(2).Reference(7);
    old.Raw({4}).Put(7).Text("Dictionary`2").Put(1).Text("KeyValuePairs").Raw({2}).Reference(8);
    old.Raw({7}).Put(8).Raw({0}).Put(1).Put(1).Raw({3}).Text("KeyValuePair`2");
    old.Raw({4}).Put(-9).Text("KeyValuePair`2").Put(2).Text("key").Text("value").Raw({1, 0, 8});
    old.String(10, "tg_puzzle_pcs").Put(77).Raw({11});
    return old.Bytes;
}

// One event's award.
inline storage::Bytes LegacyAwards() {
    NrbfStream old;
    old.Raw({12}).Put(2).Text("Game");
    old.Raw({5}).Put(1).Text("SyncAwardsDataModel").Put(1).Text("Awards").Raw({2}).Put(2).Reference(3);
    old.Raw({16}).Put(3).Put(1).Reference(4);
    old.Raw({5}).Put(4).Text("AwardEvent").Put(4).Text("id").Text("award_type").Text("state");
    old.Text("received_timestamp");
    // The values follow the names above: id, award_type, state, received_timestamp. The last needs
    // int64_t by name, as it doesn't fit into 32 bits.
    old.Raw({1, 0, 0, 0, 8, 8, 9}).Put(2).String(5, "lo_spring").Put(2).Put(4).Put<int64_t>(20220101000000).Raw({11});
    return old.Bytes;
}

}  // namespace vellicor::tests
