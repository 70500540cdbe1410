/*
 * Describes the old JSON as plain structs, each of which lists its keys next to its members in
 * Describe. BackendSingleResponse is the root of a stored server reply and holds up to two
 * tournaments, which in turn hold their info, score rows and achievements. Its conversion method
 * walks down that tree and builds the current records. Event progress has its own conversion,
 * while the remaining structs are only read. The last struct has no keys, as it already carries
 * current records and plain values.
 */
#pragma once

#include "liveops/tournaments/records/TournamentsStoredRecords.h"

// What older versions kept as JSON in the preferences. The migrations read these once; nothing writes them.
namespace vellicor::tournaments {

struct TournamentTrophyResponse {
    std::string Award;  // a number
    std::string Type;
    std::string Medal;
    int32_t MaxPlace = 0;

    // The keys must stay as the old versions wrote them, even where a member has another spelling,
    // such as max_place for MaxPlace. A changed key no longer finds the stored value.
    static void Describe(auto& fields) {
        using Self = TournamentTrophyResponse;
        fields.template Class<Self>();
        fields("award", &Self::Award, Public);
        fields("type", &Self::Type, Public);
        fields("medal", &Self::Medal, Public);
        fields("max_place", &Self::MaxPlace, Public);
    }
};

struct TournamentInfoResponse {
    std::string Name;
    std::string Brolt;
    bool IsSilent = false;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    // Converted one by one in the same order, with the award's text turned into a number.
    std::vector<TournamentTrophyResponse> Trophies;

    // The flag comes from the caller because the old info has no such field, while the current one
    // does.
    std::shared_ptr<TournamentsResponseTournamentInfoData> ToTournamentInfoResponseData(bool hasMaxScore) const;

    static void Describe(auto& fields) {
        using Self = TournamentInfoResponse;
        fields.template Class<Self>();
        fields("name", &Self::Name, Public);
        fields("brolt", &Self::Brolt, Public);
        fields("is_silent", &Self::IsSilent, Public);
        fields("start_time", &Self::StartTime, Public);
        fields("end_time", &Self::EndTime, Public);
        fields("trophies", &Self::Trophies, Public);
    }
};

// A score row with the same short names as the current record, into which it is copied unchanged.
// LeaderboardUserData reads that record: Ms and Mt are score and time on a max score leaderboard,
// Ts and Tt on the others.
struct TournamentLeaderboardResponse {
    std::string U;
    bool P = false;
    int32_t Ms = 0;
    int64_t Mt = 0;
    int32_t Ts = 0;
    int64_t Tt = 0;

    static void Describe(auto& fields) {
        using Self = TournamentLeaderboardResponse;
        fields.template Class<Self>();
        fields("u", &Self::U, Public);
        fields("p", &Self::P, Public);
        fields("ms", &Self::Ms, Public);
        fields("mt", &Self::Mt, Public);
        fields("ts", &Self::Ts, Public);
        fields("tt", &Self::Tt, Public);
    }
};

struct AchievementResponse {
    std::string Trophy;
    std::string Award;  // a number
    std::string Type;
    std::string Medal;
    bool IsSilent = false;
    // In Unix seconds. The conversion keeps the number, and AchievementInfo::Create later makes a
    // local date of it.
    int64_t ClaimedAt = 0;

    static void Describe(auto& fields) {
        using Self = AchievementResponse;
        fields.template Class<Self>();
        fields("trophy", &Self::Trophy, Public);
        fields("award", &Self::Award, Public);
        fields("type", &Self::Type, Public);
        fields("medal", &Self::Medal, Public);
        fields("is_silent", &Self::IsSilent, Public);
        fields("claimed_at", &Self::ClaimedAt, Public);
    }
};

// Serves both for the running tournament and for a finished one's result, which differ only in the
// member of BackendSingleResponse that holds them.
struct TournamentResponse {
    std::string Uuid;
    std::string Status;
    int32_t GamesLeft = 0;
    int32_t TimeZone = 0;
    int32_t ScoreGroup = 0;
    // May be null, and the converted tournament then has no info either.
    std::shared_ptr<TournamentInfoResponse> Info;
    std::vector<TournamentLeaderboardResponse> Scores;
    std::vector<AchievementResponse> Achievements;

    // Passes the flag on to the info and doesn't use it otherwise.
    std::shared_ptr<TournamentsResponseTournamentData> ToTournamentResponseData(bool hasMaxScore) const;

    static void Describe(auto& fields) {
        using Self = TournamentResponse;
        fields.template Class<Self>();
        fields("uuid", &Self::Uuid, Public);
        fields("status", &Self::Status, Public);
        fields("games_left", &Self::GamesLeft, Public);
        fields("timezone", &Self::TimeZone, Public);
        fields("score_group", &Self::ScoreGroup, Public);
        fields("info", &Self::Info, Public);
        fields("scores", &Self::Scores, Public);
        fields("achievements", &Self::Achievements, Public);
    }
};

// Only the max score flag is read from the application's part. It belongs to the whole reply here,
// but to each tournament's info in the current records.
struct ApplicationResponse {
    bool HasMaxScore = false;

    static void Describe(auto& fields) {
        using Self = ApplicationResponse;
        fields.template Class<Self>();
        fields("has_max_score", &Self::HasMaxScore, Public);
    }
};

// Each of the three parts may be null. A missing application part counts as having no max score,
// and a missing tournament is simply not set.
struct BackendSingleResponse {
    std::shared_ptr<ApplicationResponse> Application;
    std::shared_ptr<TournamentResponse> Tournament;
    std::shared_ptr<TournamentResponse> TournamentResult;

    std::shared_ptr<TournamentsResponseData> ToBackendSingleResponseData() const;

    static void Describe(auto& fields) {
        using Self = BackendSingleResponse;
        fields.template Class<Self>();
        fields("application", &Self::Application, Public);
        fields("tournament", &Self::Tournament, Public);
        fields("tournament_result", &Self::TournamentResult, Public);
    }
};

// One stored game. Unlike the parts of the reply it has no conversion method, so whoever reads it
// builds the current record from the two values.
struct TournamentsGameRequest {
    int64_t Time = 0;
    int32_t Score = 0;

    // Asks the current record, so that old games are judged by the same rule as new ones and the
    // rule stays in one place.
    bool IsValid() const { return TournamentsRequestGameData{Time, Score}.IsValid(); }

    static void Describe(auto& fields) {
        using Self = TournamentsGameRequest;
        fields.template Class<Self>();
        fields("time", &Self::Time, Public);
        fields("score", &Self::Score, Public);
    }
};

struct LastRequestDataOld {
    int32_t TimeZone = 0;
    // Starts at -1, so a group that was never set can be told from group 0.
    int32_t ScoreGroup = -1;
    // Held as text and not parsed by this struct.
    std::string ServerState;

    static void Describe(auto& fields) {
        using Self = LastRequestDataOld;
        fields.template Class<Self>();
        fields("timezone", &Self::TimeZone, Public);
        fields("score_group", &Self::ScoreGroup, Public);
        fields("serverState", &Self::ServerState, Public);
    }
};

// One entry of a map that was stored as a list of pairs. The keys here are capitalised like the
// members, unlike those of the server's replies.
struct SimpleKeyValue {
    std::string Key;
    std::string Value;

    static void Describe(auto& fields) {
        using Self = SimpleKeyValue;
        fields.template Class<Self>();
        fields("Key", &Self::Key, Public);
        fields("Value", &Self::Value, Public);
    }
};

struct TournamentsEventProgress {
    std::vector<int32_t> SeenPlayerRanks;
    std::vector<int32_t> SeenPlayerScores;
    bool VisitedTournamentScreen = false;
    bool VisitedLeaderboards = false;
    int32_t InitialGamesToCalibrate = 0;
    // Still listed in Describe, although the conversion leaves it out.
    int32_t PendingScore = 0;  // is not carried over
    bool CalibrationEventSend = false;
    bool NewTournamentEventSend = false;
    bool FinishEventSend = false;
    // Becomes a map in the current record, so of two entries with the same key only the later
    // survives.
    std::vector<SimpleKeyValue> CustomValues;

    std::shared_ptr<TournamentsEventProgressData> ToTournamentsEventProgressData() const;  // the caller sets the id

    // These keys repeat the member names exactly, so renaming a member must not lead to renaming
    // its key.
    static void Describe(auto& fields) {
        using Self = TournamentsEventProgress;
        fields.template Class<Self>();
        fields("SeenPlayerRanks", &Self::SeenPlayerRanks, Public);
        fields("SeenPlayerScores", &Self::SeenPlayerScores, Public);
        fields("VisitedTournamentScreen", &Self::VisitedTournamentScreen, Public);
        fields("VisitedLeaderboards", &Self::VisitedLeaderboards, Public);
        fields("InitialGamesToCalibrate", &Self::InitialGamesToCalibrate, Public);
        fields("PendingScore", &Self::PendingScore, Public);
        fields("CalibrationEventSend", &Self::CalibrationEventSend, Public);
        fields("NewTournamentEventSend", &Self::NewTournamentEventSend, Public);
        fields("FinishEventSend", &Self::FinishEventSend, Public);
        fields("CustomValues", &Self::CustomValues, Public);
    }
};

// A host that used to run tournaments itself hands this over once.
struct TournamentsMigrationData {
    bool IsTutorialPopUpShown = false;
    // Like the progress below, this is already in the current format and needs none of the
    // conversions above. Either pointer may be null.
    std::shared_ptr<TournamentsSavedGameResultsData> SavedGames;
    std::string SavedUserToken;
    std::string SavedTournament;
    std::shared_ptr<TournamentsEventProgressData> SavedTournamentProgress;
};

}  // namespace vellicor::tournaments
