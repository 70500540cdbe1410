#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The kinds of leaderboards, trophies and avatars, and the words for them in the server's messages.
namespace vellicor::tournaments {

enum class LeaderboardType : int32_t { None, total_score, max_score };
enum class TrophyType : int32_t { None, Gold, Silver, Bronze, Copper };
enum class TournamentsAvatarGiveType : int32_t { None, FirstPlace, PrizePlace, MinScore };

// These compare exactly, and return None for anything unknown.
LeaderboardType ParseLeaderboardType(std::string_view word);
TrophyType ParseTrophyType(std::string_view word);
TournamentsAvatarGiveType ParseAvatarGiveType(int32_t number);

// The word for None is empty.
std::string WordOf(LeaderboardType type);
std::string WordOf(TrophyType type);

inline bool IsLeaderboardTypeValid(std::string_view word) {
    return ParseLeaderboardType(word) != LeaderboardType::None;
}
inline bool IsTrophyTypeValid(std::string_view word) {
    return ParseTrophyType(word) != TrophyType::None;
}
inline bool IsAvatarGiveTypeValid(int32_t number) {
    return ParseAvatarGiveType(number) != TournamentsAvatarGiveType::None;
}

}  // namespace vellicor::tournaments
