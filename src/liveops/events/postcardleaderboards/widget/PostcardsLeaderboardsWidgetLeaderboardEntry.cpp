/*
 * Fills one card of the strip from a row of the board, with a crown for a completed row and a
 * progress mark for the others.
 */
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetLeaderboardEntry.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::postcardleaderboards {

namespace {

// A card has room for one word, and in "12 Mila" that is the second.
std::string_view ShortNameOf(std::string_view name) {
    const size_t space = name.find(' ');
    if (space == name.npos) return name;
    const std::string_view rest = name.substr(space + 1);
    const std::string_view second = rest.substr(0, rest.find(' '));
    // "Mila" has no space and stays whole. Two spaces in a row make the second word empty, and
    // then the full name is used.
    return second.empty() ? name : second;
}

}  // namespace

void PostcardsLeaderboardsWidgetLeaderboardEntry::Show(const RaceLooks& looks, const LeaderboardData& board,
                                                       const LeaderboardUserData& user) {
    // Stored first because ShowRank reads Pos from it. The strip also uses this copy to find the
    // card's row again during a move.
    _cachedUserData = user;
    // If no crown is found for the medal, a completed row looks like one in progress.
    ShowRank(looks, user.IsCompleted ? looks.CrownOf(board.MedalAt(user.Pos)) : nullptr);
    _score->SetText(looks.FormatScore(user.Score, board.StageGoal));
    looks.ShowName(*_name, user.IsPlayer, ShortNameOf(user.Name), _usernameFontStyle, true);
}

void PostcardsLeaderboardsWidgetLeaderboardEntry::ShowRank(const RaceLooks& looks, const Crowns::RankInfo* crown) {
    constexpr float NotFinishedDefaultSize = 24, AdditionalRankSize = 12;
    _crownImage->GetNode()->SetActive(crown != nullptr);
    _inProgress->GetNode()->SetActive(crown == nullptr);
    if (crown) _crownImage->SetSprite(crown->Picture);
    _rank->SetText(std::to_string(_cachedUserData.Pos + 1));
    _rank->SetColor(crown ? crown->TextColor : looks.ColorOf("widget_default_rank"));
    _rank->GetRectangle()->SetAnchoredPosition(crown ? _rankCompletedPosition : _rankInProgressPosition);
    // Measured after the text is set. A rank 18 wide gives 30, while one 9 wide would give 21 and
    // so gets the minimum of 24.
    _inProgress->SetWidth(std::max(NotFinishedDefaultSize, _rank->PreferredWidth() + AdditionalRankSize));
}

}  // namespace vellicor::postcardleaderboards
