#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "liveops/tournaments/records/TournamentsWords.h"

// What the client exchanges with the tournaments server. All times are Unix seconds on the server's clock.
namespace vellicor::tournaments {

struct Protocol {
    static constexpr const char* BackendEndpoint = "/2.0";
    static constexpr const char* EndPointTimeStamp = "/timestamp";

    static constexpr const char* ZolmHeader = "X-Jexo-Zolm";
    static constexpr const char* StateHeader = "X-Jexo-State";
    static constexpr const char* TournamentHeader = "X-Jexo-Tournament";
    static constexpr const char* TimeHeader = "X-Jexo-Time";
    static constexpr const char* NextUpdateTimeHeader = "X-Jexo-Update-Time";

    static constexpr const char* NotFoundStatus = "not.found";  // the tournament was withdrawn
    static constexpr int32_t DefaultIntValue = -100;            // the server already has this value
    static constexpr bool IsTimeZone(int32_t hours) { return hours >= -12 && hours <= 12; }
};

struct TournamentsRequestGameData {
    int64_t Time = 0;
    int32_t Score = 0;

    bool IsValid() const { return Time >= 1 && Score >= 0; }

    static void Describe(auto& fields) {
        using Self = TournamentsRequestGameData;
        fields.template Class<Self>(ClassId(10));
        fields("Time", &Self::Time, At(1));
        fields("Score", &Self::Score, At(2));
    }
};

// Points that the player earned outside a level.
struct TournamentsRequestExtraScoreData {
    int64_t Time = 0;
    int32_t Score = 0;
    int32_t OriginalScore = 0;  // the points that were boosted

    bool IsValid() const { return Time >= 1 && Score > 0; }

    static void Describe(auto& fields) {
        using Self = TournamentsRequestExtraScoreData;
        fields.template Class<Self>(ClassId(27));
        fields("Time", &Self::Time, At(1));
        fields("Score", &Self::Score, At(2));
        fields("OriginalScore", &Self::OriginalScore, At(3));
    }
};

struct TournamentsRequestData {
    int32_t TimeZone = 0;    // whole hours from UTC, or Protocol::DefaultIntValue
    int32_t ScoreGroup = 0;  // 1 or more, or Protocol::DefaultIntValue
    std::vector<TournamentsRequestGameData> Games;
    std::vector<TournamentsRequestExtraScoreData> ExtraScores;

    static void Describe(auto& fields) {
        using Self = TournamentsRequestData;
        fields.template Class<Self>(ClassId(23), ContainerId(22));
        fields("TimeZone", &Self::TimeZone, At(1));
        fields("ScoreGroup", &Self::ScoreGroup, At(2));
        fields("Games", &Self::Games, At(3), Array);
        fields("ExtraScores", &Self::ExtraScores, At(4), Array);
    }
};

// A trophy for the places from 1 to MaxPlace that win no better one.
struct TournamentsResponseTournamentTrophyData {
    uint32_t AwardResourceId = 0;
    std::string Type;
    std::string Medal;
    int32_t MaxPlace = 0;

    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseTournamentTrophyData;
        fields.template Class<Self>(ClassId(11));
        fields("AwardResourceId", &Self::AwardResourceId, At(1));
        fields("Type", &Self::Type, At(2));
        fields("Medal", &Self::Medal, At(3));
        fields("MaxPlace", &Self::MaxPlace, At(4));
    }
};

// An avatar that can be won.
struct TournamentsResponseAvatarData {
    uint32_t Id = 0;
    std::string BoardType;
    int32_t MaxPlace = 0;
    int32_t MinScore = 0;
    int32_t GiveType = 0;  // a TournamentsAvatarGiveType

    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseAvatarData;
        fields.template Class<Self>(ClassId(24));
        fields("Id", &Self::Id, At(1));
        fields("BoardType", &Self::BoardType, At(2));
        fields("MaxPlace", &Self::MaxPlace, At(3));
        fields("MinScore", &Self::MinScore, At(4));
        fields("GiveType", &Self::GiveType, At(5));
    }
};

struct TournamentsResponseTournamentInfoData {
    std::string Name;
    std::string Brolt;  // the id of its content; empty for the default bundle
    bool IsSilent = false;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    bool HasMaxScore = false;
    std::vector<TournamentsResponseTournamentTrophyData> Trophies;
    std::vector<TournamentsResponseAvatarData> Avatars;
    bool HasTotalScore = false;

    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseTournamentInfoData;
        fields.template Class<Self>(ClassId(14));
        fields("Name", &Self::Name, At(1));
        fields("Brolt", &Self::Brolt, At(2));
        fields("IsSilent", &Self::IsSilent, At(3));
        fields("StartTime", &Self::StartTime, At(4));
        fields("EndTime", &Self::EndTime, At(5));
        fields("HasMaxScore", &Self::HasMaxScore, At(6));
        fields("Trophies", &Self::Trophies, At(7), Array);
        fields("Avatars", &Self::Avatars, At(8), Array);
        fields("HasTotalScore", &Self::HasTotalScore, At(9));
    }
};

// One participant. The same rows serve both leaderboards.
struct TournamentsResponseTournamentLeaderboardData {
    std::string U;   // the name, which is outside text and never markup
    bool P = false;  // this row is the player's
    int32_t Ms = 0;  // the best single score
    int64_t Mt = 0;  // when it was reached
    int32_t Ts = 0;  // the sum of all scores
    int64_t Tt = 0;  // when it was last raised
    uint32_t AvatarId = 0;

    bool IsValid() const { return !U.empty() && Ms >= 0 && Mt >= 0 && Ts >= 0 && Tt >= 0; }

    static void Describe(auto& fields) {
        using Self = TournamentsResponseTournamentLeaderboardData;
        fields.template Class<Self>(ClassId(15));
        fields("U", &Self::U, At(1));
        fields("P", &Self::P, At(2));
        fields("Ms", &Self::Ms, At(3));
        fields("Mt", &Self::Mt, At(4));
        fields("Ts", &Self::Ts, At(5));
        fields("Tt", &Self::Tt, At(6));
        fields("AvatarId", &Self::AvatarId, At(7));
    }
};

using LeaderboardRows = std::vector<std::shared_ptr<TournamentsResponseTournamentLeaderboardData>>;

// A trophy that the player was given.
struct TournamentsResponseTournamentAchievementData {
    std::string Trophy;
    uint32_t Award = 0;
    std::string Type;
    std::string Medal;
    bool IsSilent = false;
    int64_t ClaimedAt = 0;

    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseTournamentAchievementData;
        fields.template Class<Self>(ClassId(12));
        fields("Trophy", &Self::Trophy, At(1));
        fields("Award", &Self::Award, At(2));
        fields("Type", &Self::Type, At(3));
        fields("Medal", &Self::Medal, At(4));
        fields("IsSilent", &Self::IsSilent, At(5));
        fields("ClaimedAt", &Self::ClaimedAt, At(6));
    }
};

// An avatar that the player was given.
struct TournamentsResponseAchievementAvatarData {
    uint32_t Id = 0;
    std::string BoardType;
    int64_t ClaimedAt = 0;
    int32_t GiveType = 0;

    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseAchievementAvatarData;
        fields.template Class<Self>(ClassId(25));
        fields("Id", &Self::Id, At(1));
        fields("BoardType", &Self::BoardType, At(2));
        fields("ClaimedAt", &Self::ClaimedAt, At(3));
        fields("GiveType", &Self::GiveType, At(4));
    }
};

struct TournamentsResponseTournamentData {
    std::string Uuid;
    std::string Status;
    int32_t GamesLeft = 0;  // of the calibration
    int32_t TimeZone = 0;
    int32_t ScoreGroup = 0;
    std::vector<std::shared_ptr<TournamentsResponseTournamentInfoData>> InfoOptionalField;
    LeaderboardRows Scores;
    std::vector<TournamentsResponseTournamentAchievementData> Achievements;
    std::vector<TournamentsResponseAchievementAvatarData> AchievedAvatars;

    std::shared_ptr<TournamentsResponseTournamentInfoData> Info() const;  // null if the reply left it out
    void SetInfo(std::shared_ptr<TournamentsResponseTournamentInfoData> info);
    bool IsValid() const;

    static void Describe(auto& fields) {
        using Self = TournamentsResponseTournamentData;
        fields.template Class<Self>(ClassId(5), ContainerId(5));
        fields("Uuid", &Self::Uuid, At(1));
        fields("Status", &Self::Status, At(2));
        fields("GamesLeft", &Self::GamesLeft, At(3));
        fields("TimeZone", &Self::TimeZone, At(4));
        fields("ScoreGroup", &Self::ScoreGroup, At(5));
        fields("InfoOptionalField", &Self::InfoOptionalField, At(6), Array);
        fields("Scores", &Self::Scores, At(7), Array);
        fields("Achievements", &Self::Achievements, At(8), Array);
        fields("AchievedAvatars", &Self::AchievedAvatars, At(9), Array);
    }
};

// A reply, and also the stored record into which the replies are merged.
struct TournamentsResponseData {
    std::vector<std::shared_ptr<TournamentsResponseTournamentData>> TournamentOptionalField;
    std::vector<std::shared_ptr<TournamentsResponseTournamentData>> TournamentResultOptionalField;
    bool IsUpdatedFromServer = false;  // in this run; it is not stored

    // The running tournament, and the one that has ended. Either may be null.
    std::shared_ptr<TournamentsResponseTournamentData> Tournament() const;
    std::shared_ptr<TournamentsResponseTournamentData> TournamentResult() const;
    void SetTournament(std::shared_ptr<TournamentsResponseTournamentData> tournament);
    void SetTournamentResult(std::shared_ptr<TournamentsResponseTournamentData> result);

    bool IsFinished() const { return TournamentResult() != nullptr; }
    bool IsForceKill() const { return IsFinished() && TournamentResult()->Status == Protocol::NotFoundStatus; }
    void ClearFinish() { TournamentResultOptionalField.clear(); }
    std::shared_ptr<TournamentsResponseTournamentData> GetActualTournamentResponse() const;  // the result comes first
    std::string GetLastTournamentUuid() const;  // of the running tournament, or empty

    static void Describe(auto& fields) {
        using Self = TournamentsResponseData;
        fields.template Class<Self>(ClassId(9), ContainerId(9));
        fields("TournamentOptionalField", &Self::TournamentOptionalField, At(1), Array);
        fields("TournamentResultOptionalField", &Self::TournamentResultOptionalField, At(2), Array);
    }
};

}  // namespace vellicor::tournaments
