#pragma once

#include <algorithm>

#include "liveops/tournaments/model/TournamentsAvatarInfo.h"

namespace vellicor::awards {
struct AwardEvent;
struct ClaimAwardModel;
}  // namespace vellicor::awards

namespace vellicor::tournaments {

// The parsers of the server's words are in records/TournamentsWords.h.
struct TournamentsHelper {
    static uint32_t HashOf(const std::string& tournamentId);  // the same in every run

    // Both lists are sorted by leaderboard.
    static std::vector<AchievementInfo> RetrieveAchievementsFromResponse(
        const TournamentsResponseTournamentData& result);
    static std::vector<TournamentsAchievementAvatarInfo> RetrieveAchievedAvatarsFromResponse(
        const TournamentsResponseTournamentData& result);

    static awards::ClaimAwardModel GetClaimAwardModel(uint32_t resourceId);
    static awards::AwardEvent CreateAward(const AchievementInfo& achievement, uint32_t resourceId);

    // Returns one row for each place that wins a trophy: a copy of that trophy's look, with its award as `MedalId`. A
    // look is any struct with the members `Type` and `MedalId`. A trophy without a look leaves its places to the next.
    template <class Look>
    static std::vector<Look> CreateRanksData(const std::vector<TrophyInfo>& trophies, const std::vector<Look>& looks) {
        std::vector<Look> rows;
        for (const TrophyInfo& trophy : trophies) {
            const auto look = std::ranges::find(looks, trophy.TrophyType, &Look::Type);
            const auto places = static_cast<size_t>(std::clamp(trophy.MaxPlace, 0, MostRows));
            if (look == looks.end() || places <= rows.size()) continue;
            Look row = *look;
            row.MedalId = trophy.AwardResourceId;
            rows.resize(places, row);
        }
        return rows;
    }

private:
    static constexpr int32_t MostRows = 65535;  // a reply can't hold a longer leaderboard
};

}  // namespace vellicor::tournaments
