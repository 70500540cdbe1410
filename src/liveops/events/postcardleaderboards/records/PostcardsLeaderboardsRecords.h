#pragma once

#include "liveops/events/kit/stages/StageRecords.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"

// Everything that the type stores.
namespace vellicor::postcardleaderboards {

using events::RecordWithId;

// ---- The ledger ----

inline constexpr events::FlagBits PostcardsLeaderboardsFlagBits{
    .Terminated = 3, .BalanceApplied = 5, .LastChanceUsed = 4};

namespace PostcardsLeaderboardsCommonFlags {
inline constexpr uint64_t TutorialShown = 1;
}

struct PostcardsLeaderboardsEventPackagesData : events::EventPackagesData {
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsEventPackagesData>(ClassId(33));
        DescribeLists(fields);
    }
};

struct PostcardsLeaderboardsEventMetaData
    : RecordWithId<PostcardsLeaderboardsEventMetaData,
                   events::StageEventMetaOf<PostcardsLeaderboardsEventPackagesData, PostcardsLeaderboardsFlagBits>,
                   32> {};

// A request to the server. That of a completed stage is stored until the server has answered it.
struct PostcardsLeaderboardsSaveRequestData {
    uint64_t EventFinishTimeStamp = 0;  // on the device's own clock
    std::string JexoState;
    uint32_t EventId = 0, Stage = 0;
    StageResult Data;

    bool IsOf(uint32_t eventId, uint32_t stage) const { return EventId == eventId && Stage == stage; }

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsSaveRequestData;
        fields.template Class<Self>(ClassId(3));
        fields("EventFinishTimeStamp", &Self::EventFinishTimeStamp, At(1));
        fields("JexoState", &Self::JexoState, At(2));
        fields("EventId", &Self::EventId, At(3));
        fields("Stage", &Self::Stage, At(4));
        fields("Data", &Self::Data, At(5));
    }
};
using StageRequest = PostcardsLeaderboardsSaveRequestData;

struct PostcardsLeaderboardsCommonData : events::CommonDataOf<PostcardsLeaderboardsEventMetaData> {
    bool MigrationComplete = false;  // is stored, but nothing changes it
    std::vector<StageRequest> RequestsForSend;
    uint32_t ServerTimestamp = 0;  // of the last reply; it doesn't advance in between
    // These two are not stored. The first request after a start finds out again.
    bool IsOnMaintenance = false, WasMaintenancePopupShown = false;

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsCommonData;
        fields.template Class<Self>(ClassId(30), ContainerId(3));
        DescribeFields(fields);
        fields("MigrationComplete", &Self::MigrationComplete, At(5));
        fields("RequestsForSend", &Self::RequestsForSend, At(6));
        fields("ServerTimestamp", &Self::ServerTimestamp, At(7));
    }
};

struct PostcardsLeaderboardsFinishData : events::FinishDataOf<PostcardsLeaderboardsEventMetaData> {
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsFinishData>(ClassId(31), ContainerId(4));
        DescribeFields(fields);
    }
};

// ---- The player's progress in one event ----

struct PostcardsLeaderboardsAnalyticsAwardData {
    uint32_t AwardId = 0;
    uint32_t Crown = 0;  // a MedalSubType
    uint32_t Rank = 0;   // 1 is the first

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsAnalyticsAwardData;
        fields.template Class<Self>(ClassId(53));
        fields("AwardId", &Self::AwardId, At(1));
        fields("Crown", &Self::Crown, At(2));
        fields("Rank", &Self::Rank, At(3));
    }
};

// What has been reported, so that nothing is reported twice.
struct PostcardsLeaderboardsAnalyticsData {
    std::vector<PostcardsLeaderboardsAnalyticsAwardData> ClaimedAwards;
    std::vector<uint32_t> CalibrationFinishedStage;  // the stages whose leaderboard has arrived
    uint32_t CompletedLevelsCount = 0;               // also counts levels that were completed again

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsAnalyticsData;
        fields.template Class<Self>(ClassId(52));
        fields("ClaimedAwards", &Self::ClaimedAwards, At(1));
        fields("CalibrationFinishedStage", &Self::CalibrationFinishedStage, At(2));
        fields("CompletedLevelsCount", &Self::CompletedLevelsCount, At(3));
    }
};

struct PostcardsLeaderboardsLevelProgressData
    : RecordWithId<PostcardsLeaderboardsLevelProgressData, events::StageLevelProgress, 42> {};

struct PostcardsLeaderboardsEventProgressData : events::StageProgressDataOf<PostcardsLeaderboardsLevelProgressData> {
    uint32_t LastCompletedGameTimeStamp = 0;  // UTC
    PostcardsLeaderboardsAnalyticsData Analytics;
    bool FirstTimeRequestData = false;  // the event's first request has been scheduled

    static void Describe(auto& fields) {
        using Record = PostcardsLeaderboardsEventProgressData;
        fields.template Class<Record>(ClassId(41));
        DescribeLevels(fields);
        fields("LastCompletedGameTimeStamp", &Record::LastCompletedGameTimeStamp, At(8));
        fields("Analytics", &Record::Analytics, At(9));
        fields("FirstTimeRequestData", &Record::FirstTimeRequestData, At(10));
        DescribeKeys(fields, 11);
    }
};

struct PostcardsLeaderboardsEventData : events::StageEventData {
    PostcardsLeaderboardsEventProgressData ProgressData;

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsEventData;
        fields.template Class<Self>(ClassId(40), ContainerId(5));
        fields("Onboarding", &Self::Onboarding, At(1));
        fields("ProgressData", &Self::ProgressData, At(2));
        fields("LevelsMode", &Self::LevelsMode, At(3));
    }
};

// ---- The leaderboards of one event ----

inline constexpr const char* PlaceholderName = "—";  // of the other rows, until the server has answered

struct PostcardsLeaderboardsLeaderboardData {
    uint8_t Stage = 0;
    uint32_t LastReportedScore = 0;   // of the request that the response answers
    bool IsReportedFinished = false;  // the response has a medal
    StageResponse LeaderboardResponse;
    int32_t SeenPlayerRank = -1;  // 0 is the first, and -1 was never shown
    uint32_t SeenPlayerScore = 0;
    bool VisitedTournamentScreen = false;
    std::string JexoState;

    bool IsFake() const {
        const auto& board = LeaderboardResponse.Leaderboard;
        for (size_t index = 0; index < board.Scores.size(); ++index) {
            if (index + 1 != board.Place && board.Scores[index].Name != PlaceholderName) return false;
        }
        return !board.Scores.empty();
    }

    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsLeaderboardData;
        fields.template Class<Self>(ClassId(2));
        fields("Stage", &Self::Stage, At(1));
        fields("LastReportedScore", &Self::LastReportedScore, At(2));
        fields("IsReportedFinished", &Self::IsReportedFinished, At(3));
        fields("LeaderboardResponse", &Self::LeaderboardResponse, At(4));
        fields("SeenPlayerRank", &Self::SeenPlayerRank, At(6));
        fields("SeenPlayerScore", &Self::SeenPlayerScore, At(7));
        fields("VisitedTournamentScreen", &Self::VisitedTournamentScreen, At(8));
        fields("JexoState", &Self::JexoState, At(9));
    }
};
using StoredLeaderboard = PostcardsLeaderboardsLeaderboardData;

struct PostcardsLeaderboardsBackendEventData {
    std::vector<std::shared_ptr<StoredLeaderboard>> Leaderboards;

    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsBackendEventData>(ClassId(1), ContainerId(7));
        fields("Leaderboards", &PostcardsLeaderboardsBackendEventData::Leaderboards, At(1));
    }
};

}  // namespace vellicor::postcardleaderboards
