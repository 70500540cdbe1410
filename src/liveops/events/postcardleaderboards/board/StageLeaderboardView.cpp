/*
 * Connects a stage's board to the general rank list, which calls back to fill rows and the finish
 * line. The rows hold the same config object as the list, so a new board, colour or maintenance
 * flag reaches them through that pointer, but they show it only when filled again. Init must come
 * first, as the other methods use the config.
 */
#include "liveops/events/postcardleaderboards/board/StageLeaderboardView.h"

#include "liveops/events/postcards/views/LeaderboardFinishLineView.h"

namespace vellicor::postcardleaderboards {

void StageLeaderboardView::Init(RaceLooks looks, bool isMaintenance) {
    _config = std::make_shared<PlayerEntryConfig>(PlayerEntryConfig{.Looks = std::move(looks)});
    SetMaintenance(isMaintenance);
}

leaderboards::RankChange StageLeaderboardView::Keep(LeaderboardData board) {
    _config->Board = std::move(board);
    return {.OldRank = Board().SeenPlayerRank, .NewRank = Board().PlayerRank};
}

void StageLeaderboardView::ShowLeaderboard(LeaderboardData board) {
    // A statement of its own, because as arguments of one call the size could be read before Keep
    // has stored the new board.
    const leaderboards::RankChange change = Keep(std::move(board));
    Show(static_cast<int>(Board().Data.size()), change);
}

void StageLeaderboardView::OnLeaderboardUpdated(LeaderboardData board) {
    const leaderboards::RankChange change = Keep(std::move(board));
    Update(static_cast<int>(Board().Data.size()), change);
}

void StageLeaderboardView::SetMaintenance(bool isMaintenance) {
    _config->IsMaintenance = isMaintenance;
    UpdateTheme();
}

void StageLeaderboardView::UpdateTheme() {
    _config->UpdateColors();
    RefreshRows();
}

void StageLeaderboardView::FillRow(leaderboards::RankRow& view, const Entry& entry) {
    if (_config->Looks.Ev->IsTerminated()) return;  // it has lost its texts, and its screen is closing
    dynamic_cast<StageLeaderboardRow&>(view).ConfigureEntryView(_config, entry.Place, Board().Data.at(entry.Row),
                                                                entry.HasDivider);
}

void StageLeaderboardView::FillFinishLine(ListCell& line) {
    Ref(line.GetInChildren<postcards::LeaderboardFinishLineView>(true))->Initialize(*_config->Looks.Ev);
}

// A player who has only been shuffled among equal scores has not moved.
bool StageLeaderboardView::IsWorthAnimating(const leaderboards::RankChange& change) const {
    // Both scores come from the new board. With scores 9, 7, 7, 5, a move from 2 to 1 isn't
    // animated, but one from 3 to 1 is.
    return Board().Data.at(change.OldRank).Score != Board().Data.at(change.NewRank).Score;
}

}  // namespace vellicor::postcardleaderboards
