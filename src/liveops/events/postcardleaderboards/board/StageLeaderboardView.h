#pragma once

#include "liveops/events/postcardleaderboards/board/StageLeaderboardRow.h"
#include "liveops/leaderboards/RankList.h"

namespace vellicor::postcardleaderboards {

// The list of a stage's leaderboard, with the finish line below those who have completed the postcard.
class StageLeaderboardView : public leaderboards::RankList {
public:
    static void Describe(auto& fields) { fields.template Class<StageLeaderboardView, RankList>(); }

    void Init(RaceLooks looks, bool isMaintenance);
    // These two move the player's row from the place that the board has as last seen.
    void ShowLeaderboard(LeaderboardData board);
    void OnLeaderboardUpdated(LeaderboardData board);
    const LeaderboardData& Board() const { return _config->Board; }

    void SetMaintenance(bool isMaintenance);
    void UpdateTheme();

private:
    leaderboards::RankChange Keep(LeaderboardData board);

    void FillRow(leaderboards::RankRow& view, const Entry& entry) override;
    bool HasFinished(int row) const override { return Board().Data[row].IsCompleted; }
    void FillFinishLine(ListCell& line) override;
    bool IsWorthAnimating(const leaderboards::RankChange& change) const override;

    std::shared_ptr<PlayerEntryConfig> _config;
};

}  // namespace vellicor::postcardleaderboards
