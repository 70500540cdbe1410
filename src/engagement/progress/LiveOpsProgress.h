/*
 * Defines the saved shape of the old live events' progress, with the lookups and the merge for a
 * single event. The common record names the current event by its id, and under that id lie its
 * event record and the levels of its map or postcard. Describe ties the members to names given as
 * text, so renaming a member in C++ does not change the name in its string.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Describe.h"

// The records in which an older generation of the live events kept its progress, as JSON in the preferences. Their
// times are local, with the digits of yyyyMMddHHmmss as one number.
namespace vellicor::engagement {

// The numbers form an order that the merge relies on. Merge keeps the higher state, so Won (40)
// replaces Lost (30) and Missed (50) replaces both, and IsNeedToMerge takes a state below Started
// as not begun. A new state needs a number that fits both rules.
enum class LiveOpsEventState { Idle = 0, Started = 20, Lost = 30, Won = 40, Missed = 50 };
enum class LiveOpsEventType { map = 0, postcard = 1 };
enum class LiveOpsLevelState { Locked = 0, Unlocked = 1, Played = 2, Complete = 3 };
enum class LiveOpsRewardType {
    Hint = 0,
    Postcard = 100,
    Medal = 101,
    Custom = 200,
    Custom1 = 201,
    Custom2 = 202,
    Custom3 = 203,
    Custom4 = 204
};

// The date is written in both cases, so the result is the way to tell a saved time from the
// present one.
struct LiveOpsTimeManager {
    // A number that is no date gives the present time and false.
    static bool TryFromLiveopsLong(int64_t longTime, DateTime& dateTime);
};

struct LiveOpsFinishedEvent {
    int Id = 0;
    // The fourteen digits need 64 bits, as the largest 32-bit int has ten.
    int64_t FinishedTimeLong = 0;
    LiveOpsEventState State = LiveOpsEventState::Idle;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsFinishedEvent>();
        fields("Id", &LiveOpsFinishedEvent::Id, Public);
        fields("FinishedTimeLong", &LiveOpsFinishedEvent::FinishedTimeLong, Public);
        fields("State", &LiveOpsFinishedEvent::State, Public);
    }
};

struct LiveOpsCommonProgress {
    // LiveOpsController takes both -1 and 0 as no current event, and then looks for no event
    // record.
    int CurrentEventId = -1;
    std::vector<LiveOpsFinishedEvent> FinishedEvents;
    // An entry means that the tutorial of that type is done. Duplicates do no harm, because the
    // controller just asks whether there is at least one.
    std::vector<LiveOpsEventType> FinishedTutorials;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsCommonProgress>();
        fields("CurrentEventId", &LiveOpsCommonProgress::CurrentEventId, Public);
        fields("FinishedEvents", &LiveOpsCommonProgress::FinishedEvents, Public);
        fields("FinishedTutorials", &LiveOpsCommonProgress::FinishedTutorials, Public);
    }
};

// The pairs are kept in a list, which does not itself keep the keys unique. The lookups take the
// first match.
struct LiveOpsProgressKeyValue {
    std::string Key, Value;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsProgressKeyValue>();
        fields("Key", &LiveOpsProgressKeyValue::Key, Public);
        fields("Value", &LiveOpsProgressKeyValue::Value, Public);
    }
};

struct LiveOpsRewardItem_v3 {
    uint32_t Id = 0;
    LiveOpsRewardType Type = LiveOpsRewardType::Hint;
    int Data = 0;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsRewardItem_v3>();
        fields("Id", &LiveOpsRewardItem_v3::Id, Public);
        fields("Type", &LiveOpsRewardItem_v3::Type, Public);
        fields("Data", &LiveOpsRewardItem_v3::Data, Public);
    }
};

struct LiveOpsEventProgress {
    static constexpr const char* SegmentChosen = "SegmentChosen";  // the key of a custom value

    std::string EventId;
    LiveOpsEventState State = LiveOpsEventState::Idle;
    // In a merge the higher stage wins and brings its NotVisitedRewards along, so that the rewards
    // match the stage.
    int EventStage = 0;
    // The digits run from the year down to the second, so the larger number is the later time and
    // Merge can compare them as plain integers. It takes the later start and finish, but leaves
    // ActualFinishTimeLong alone.
    int64_t StartTimeLong = 0, FinishTimeLong = 0, ActualFinishTimeLong = 0;
    // Merge adds missing keys to CustomValues and does not touch NotSyncableCustomValues, so a
    // value placed there stays with its device.
    std::vector<LiveOpsProgressKeyValue> CustomValues, NotSyncableCustomValues;
    std::vector<LiveOpsRewardItem_v3> NotVisitedRewards;
    std::vector<std::string> CompletedOnBoardingSteps;
    // Once the event has started, a copy with another segment is refused by IsNeedToMerge. Merge
    // itself takes over a different segment whenever it is called.
    int Segment = 0;

    // Searches CustomValues alone. Unlike the getters below it accepts an empty key.
    bool IsCustomValue(const std::string& key) const;
    // These throw std::invalid_argument for an empty key.
    std::optional<std::string> GetCustomValue(const std::string& key) const;
    std::optional<std::string> GetNonSyncableCustomValue(const std::string& key) const;

    // `sync` is the copy of another device, and may be null.
    bool IsNeedToMerge(const LiveOpsEventProgress* sync) const;
    // With null it changes nothing and returns false.
    bool Merge(const LiveOpsEventProgress* sync);  // returns whether anything has changed

    static void Describe(auto& fields) {
        using Data = LiveOpsEventProgress;
        fields.template Class<Data>();
        fields("EventId", &Data::EventId, Public);
        fields("State", &Data::State, Public);
        fields("EventStage", &Data::EventStage, Public);
        fields("StartTimeLong", &Data::StartTimeLong, Public);
        fields("FinishTimeLong", &Data::FinishTimeLong, Public);
        fields("ActualFinishTimeLong", &Data::ActualFinishTimeLong, Public);
        fields("CustomValues", &Data::CustomValues, Public);
        fields("NotSyncableCustomValues", &Data::NotSyncableCustomValues, Public);
        fields("NotVisitedRewards", &Data::NotVisitedRewards, Public);
        fields("CompletedOnBoardingSteps", &Data::CompletedOnBoardingSteps, Public);
        fields("Segment", &Data::Segment, Public);
    }
};

struct LiveOpsLevel {
    int Stage = 0, Difficulty = 0, LevelNum = 0;
    // A new level starts as Unlocked, which is not the zero value of the enum.
    LiveOpsLevelState State = LiveOpsLevelState::Unlocked;
    float Progress = 0;
    std::string LevelId, ProgressData;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsLevel>();
        fields("Stage", &LiveOpsLevel::Stage, Public);
        fields("Difficulty", &LiveOpsLevel::Difficulty, Public);
        fields("LevelNum", &LiveOpsLevel::LevelNum, Public);
        fields("State", &LiveOpsLevel::State, Public);
        fields("Progress", &LiveOpsLevel::Progress, Public);
        fields("LevelId", &LiveOpsLevel::LevelId, Public);
        fields("ProgressData", &LiveOpsLevel::ProgressData, Public);
    }
};

struct LiveOpsStageBasedProgress {
    std::vector<LiveOpsLevel> Levels;

    static void Describe(auto& fields) {
        fields.template Class<LiveOpsStageBasedProgress>();
        fields("Levels", &LiveOpsStageBasedProgress::Levels, Public);
    }
};

// These two differ only in their names, which are part of the keys that they are stored under.
struct MapProgress : LiveOpsStageBasedProgress {
    // Naming the base class here takes the place of listing Levels again.
    static void Describe(auto& fields) { fields.template Class<MapProgress, LiveOpsStageBasedProgress>(); }
};
struct LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress {
    static void Describe(auto& fields) {
        fields.template Class<LiveOpsPostcardLevelsProgress, LiveOpsStageBasedProgress>();
    }
};

}  // namespace vellicor::engagement
