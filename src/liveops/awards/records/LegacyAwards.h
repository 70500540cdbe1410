/*
 * Holds the legacy awards as they are stored and the marks that track their move to the new
 * record. AwardsManagerData contains the challenge and event awards, which share the fields of
 * Award. An award moves in steps: it starts with a text id, gets a numeric AwardId from the
 * catalogue service, and is marked IsMigrated once AppendModelOf has made a new model of it. The
 * record as a whole has its own mark, IsMigratedTo200, for its general fields.
 */
#pragma once

#include "liveops/awards/records/AwardModels.h"

// The awards as module versions before 2.0.0 kept them: as JSON in the preferences, each named by a text.
namespace vellicor::core {
class IDataProvider;
}

namespace vellicor::awards {

// The values count from 0 in the order written, so a new one belongs at the end. Placed before
// Gold, it would shift Gold from 3 to 4, and a number kept earlier would mean another frame.
enum class AwardFrameType : int32_t { None, Bronze, Silver, Gold, Wooden };
enum class AwardEventState : int32_t { None, ComingSoon, Now, Collected };
enum class AwardEventType : int32_t { None, LiveOps, Tournaments, Stickerbooks };

struct Award {
    std::string Id;
    AwardType Type = AwardType::None;
    AwardState State = AwardState::None;
    int64_t ReceivedTimestamp = 0;  // the digits of the date: 20240131235959
    bool IsWatched = false;
    uint32_t AwardId = 0;  // 0 until the catalogue service has translated the id
    bool IsMigrated = false;

    static void Describe(auto& fields) {
        // The stored JSON is read by these names. They differ in style, award_id here and EventId
        // in AwardEvent, and must stay spelled as they are.
        fields.template Class<Award>();
        fields("id", &Award::Id, Public);
        fields("award_type", &Award::Type, Public);
        fields("state", &Award::State, Public);
        fields("received_timestamp", &Award::ReceivedTimestamp, Public);
        fields("is_watched", &Award::IsWatched, Public);
        fields("award_id", &Award::AwardId, Public);
        fields("is_migrated", &Award::IsMigrated, Public);
    }
};

// Of the fields below, the migration copies RequiredValue and CurrentValue; Month and Year stay
// behind.
struct AwardChallenge : Award {
    int32_t RequiredValue = 0, CurrentValue = 0;
    int32_t Month = 0, Year = 0;

    static void Describe(auto& fields) {
        fields.template Class<AwardChallenge, Award>();
        fields("RequiredValue", &AwardChallenge::RequiredValue, Public);
        fields("CurrentValue", &AwardChallenge::CurrentValue, Public);
        fields("Month", &AwardChallenge::Month, Public);
        fields("Year", &AwardChallenge::Year, Public);
    }
};

// The migration copies only fields of the base Award; those below do not reach the new model.
struct AwardEvent : Award {
    bool IsPostcard = false;
    int64_t StartDateLong = 0, EndDateLong = 0;
    int32_t EventId = 0;
    AwardFrameType FrameType = AwardFrameType::None;
    AwardEventState EventState = AwardEventState::None;
    AwardEventType EventType = AwardEventType::None;

    static void Describe(auto& fields) {
        fields.template Class<AwardEvent, Award>();
        fields("IsPostcard", &AwardEvent::IsPostcard, Public);
        fields("StartDateLong", &AwardEvent::StartDateLong, Public);
        fields("EndDateLong", &AwardEvent::EndDateLong, Public);
        fields("EventId", &AwardEvent::EventId, Public);
        fields("FrameType", &AwardEvent::FrameType, Public);
        fields("EventState", &AwardEvent::EventState, Public);
        fields("EventType", &AwardEvent::EventType, Public);
    }
};

struct AwardsManagerData {
    std::string VersionStr;
    std::vector<AwardChallenge> MedalsChallenges;
    std::vector<AwardEvent> MedalsEvents;
    ActiveOptions Options = ActiveOptions::None;
    bool IsChallengesMigrated = false, IsEventsMigrated = false;
    int32_t TotalUnwatched = 0;
    bool IsMigratedTo200 = false;

    // Returns `absent` if nothing is stored. An unreadable record is reported and stays where it is; the result is null.
    static std::shared_ptr<AwardsManagerData> Read(IDataProvider& preferences,
                                                   std::shared_ptr<AwardsManagerData> absent = nullptr);
    void Store(IDataProvider& preferences) const;

    static void Describe(auto& fields) {
        fields.template Class<AwardsManagerData>();
        fields("VersionStr", &AwardsManagerData::VersionStr, Public);
        fields("MedalsChallenges", &AwardsManagerData::MedalsChallenges, Public);
        fields("MedalsEvents", &AwardsManagerData::MedalsEvents, Public);
        fields("Options", &AwardsManagerData::Options, Public);
        fields("IsChallengesMigrated", &AwardsManagerData::IsChallengesMigrated, Public);
        fields("IsEventsMigrated", &AwardsManagerData::IsEventsMigrated, Public);
        fields("TotalUnwatched", &AwardsManagerData::TotalUnwatched, Public);
        fields("IsMigratedTo200", &AwardsManagerData::IsMigratedTo200, Public);
    }
};

// These read and replace the event awards of the stored record, for a host that must change them before the start.
std::vector<AwardEvent> GetLegacyAwards(IDataProvider& preferences);
// The whole list is replaced. A data manager that has already read the record keeps its own copy,
// and its SaveLegacy would then undo the change.
void SetLegacyAwards(IDataProvider& preferences, std::vector<AwardEvent> awards);

}  // namespace vellicor::awards
