#pragma once

#include "engine/DateTime.h"
#include "liveops/tournaments/records/TournamentsStoredRecords.h"

// The views through which the tournament's model reads a reply.
namespace vellicor::tournaments {

// One row of one leaderboard: what the server has counted, and the player's games that it doesn't know yet.
class LeaderboardUserData {
public:
    LeaderboardUserData(std::shared_ptr<const TournamentsResponseTournamentLeaderboardData> row, LeaderboardType type)
        : _response(std::move(row)), _leaderboardType(type) {}

    const std::string& Name() const { return _response->U; }
    bool IsPlayer() const { return _response->P; }
    uint32_t AvatarId() const { return _response->AvatarId; }
    LeaderboardType Type() const { return _leaderboardType; }
    bool IsMaxLeaderboard() const { return _leaderboardType == LeaderboardType::max_score; }

    // Adds to what earlier calls have added, and returns whether anything changed.
    bool UpdatePendingScores(const SavedGameResults& gameResults);
    int32_t GetActualScore() const;
    int64_t GetActualTime() const;

    int32_t Pos = 0;  // 0 is the top row

private:
    std::shared_ptr<const TournamentsResponseTournamentLeaderboardData> _response;
    LeaderboardType _leaderboardType;
    int64_t _pendingScore = 0;  // the sum or the best of the games, depending on the leaderboard
    int64_t _pendingTime = 0;
};

struct LeaderboardData {
    LeaderboardType type = LeaderboardType::None;
    std::vector<std::shared_ptr<LeaderboardUserData>> data;

    // Returns a leaderboard that has the rows in the given order.
    static LeaderboardData Of(LeaderboardType type, const LeaderboardRows& rows);
    // The higher score comes first, then the one that was reached earlier. Other rows keep their order.
    void Sort();
    void FillCorrectPos();
};

struct TrophyInfo {
    tournaments::TrophyType TrophyType = tournaments::TrophyType::None;
    int32_t MaxPlace = 0;
    uint32_t AwardResourceId = 0;

    static TrophyInfo Create(const TournamentsResponseTournamentTrophyData& trophy);
};

struct AchievementInfo {
    DateTime ClaimedDate;  // local
    TrophyType Medal = TrophyType::None;
    LeaderboardType Type = LeaderboardType::None;
    uint32_t AwardResourceId = 0;
    std::string Id;

    static AchievementInfo Create(const TournamentsResponseTournamentAchievementData& achievement);
};

// A row of the settings' list of custom awards.
struct AwardInfo {
    std::string resourceId;
    TrophyType type = TrophyType::None;
    LeaderboardType leaderboardType = LeaderboardType::None;

    static void Describe(auto& fields) {
        using Self = AwardInfo;
        fields.template Class<Self>();
        fields("resourceId", &Self::resourceId, Public);
        fields("type", &Self::type, Public);
        fields("leaderboardType", &Self::leaderboardType, Public);
    }
};

// Returns a time of the server as local time, by the offset that the device has now. A time that no date can hold
// becomes the nearest one that fits.
DateTime ConvertFromUnixTimestamp(int64_t seconds);

}  // namespace vellicor::tournaments
