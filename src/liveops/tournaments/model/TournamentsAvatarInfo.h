#pragma once

#include "liveops/tournaments/records/LeaderboardData.h"

namespace vellicor::tournaments {

// An avatar that a leaderboard offers.
struct TournamentsAvatarInfo {
    uint32_t Id = 0;
    LeaderboardType BoardType = LeaderboardType::None;
    int32_t MaxPlace = 0, MinScore = 0;
    TournamentsAvatarGiveType GiveType = TournamentsAvatarGiveType::None;

    static TournamentsAvatarInfo Create(const TournamentsResponseAvatarData& avatar) {
        return {avatar.Id, ParseLeaderboardType(avatar.BoardType), avatar.MaxPlace, avatar.MinScore,
                ParseAvatarGiveType(avatar.GiveType)};
    }
    // The place counts from 0. An avatar for a minimum score belongs to no place.
    bool IsAvailableFor(int place) const {
        if (GiveType == TournamentsAvatarGiveType::FirstPlace) return place == 0;
        return GiveType == TournamentsAvatarGiveType::PrizePlace && place >= 0 && place < MaxPlace;
    }
};

// An avatar that the player has won.
struct TournamentsAchievementAvatarInfo {
    uint32_t Id = 0;
    LeaderboardType BoardType = LeaderboardType::None;
    DateTime ClaimedDate;  // local
    TournamentsAvatarGiveType GiveType = TournamentsAvatarGiveType::None;

    static TournamentsAchievementAvatarInfo Create(const TournamentsResponseAchievementAvatarData& avatar) {
        return {avatar.Id, ParseLeaderboardType(avatar.BoardType), ConvertFromUnixTimestamp(avatar.ClaimedAt),
                ParseAvatarGiveType(avatar.GiveType)};
    }
};

}  // namespace vellicor::tournaments
