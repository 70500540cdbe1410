/*
 * Translates between the server's words or numbers and the enumerations by position: a word's
 * index in its list is the numeric value of its enumerator. The parsing functions for words share
 * one search, and the reverse functions index the same lists.
 */
#include "liveops/tournaments/records/TournamentsWords.h"

#include <algorithm>
#include <array>

namespace vellicor::tournaments {

namespace {

// Both lists are in the order of their enumerations.
constexpr std::array<std::string_view, 3> LeaderboardWords{"", "total_score", "max_score"};
constexpr std::array<std::string_view, 5> TrophyWords{"", "gold", "silver", "bronze", "copper"};

template <class Enum>
Enum ValueOfWord(const auto& words, std::string_view word) {
    const auto found = std::ranges::find(words, word);
    // The word "gold" is at index 1 and gives TrophyType::Gold, while "Gold" is not found and
    // gives None.
    return found == words.end() ? Enum::None : static_cast<Enum>(found - words.begin());
}

}  // namespace

LeaderboardType ParseLeaderboardType(std::string_view word) {
    return ValueOfWord<LeaderboardType>(LeaderboardWords, word);
}

TrophyType ParseTrophyType(std::string_view word) {
    return ValueOfWord<TrophyType>(TrophyWords, word);
}

TournamentsAvatarGiveType ParseAvatarGiveType(int32_t number) {
    using enum TournamentsAvatarGiveType;
    const auto type = static_cast<TournamentsAvatarGiveType>(number);
    // The cast accepts numbers that have no enumerator, so the range is checked after it: 3 gives
    // MinScore, 4 and -1 give None.
    return type >= FirstPlace && type <= MinScore ? type : None;
}

std::string WordOf(LeaderboardType type) {
    return std::string(LeaderboardWords.at(static_cast<size_t>(type)));
}

std::string WordOf(TrophyType type) {
    return std::string(TrophyWords.at(static_cast<size_t>(type)));
}

}  // namespace vellicor::tournaments
