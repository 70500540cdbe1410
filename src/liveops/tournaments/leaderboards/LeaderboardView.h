#pragma once

#include "liveops/leaderboards/RankList.h"
#include "liveops/tournaments/leaderboards/PlayerEntryConfig.h"
#include "liveops/tournaments/leaderboards/TournamentsFlyGiftAnimation.h"

namespace vellicor::tournaments {

class LeaderboardPlayerEntryView;

// One leaderboard of a tournament. While an avatar is about to be promoted, it waits at the top for the gifts to fly in.
class LeaderboardView : public leaderboards::RankList {
public:
    static void Describe(auto& fields) { fields.template Class<LeaderboardView, RankList>(); }

    void Init(PlayerEntryConfig config, Ref<TournamentsFlyGiftAnimation> flyGiftAnimation);

    void ShowLeaderboard(const leaderboards::RankChange& data, const LeaderboardData& leaderboard);
    void OnLeaderboardUpdated(int oldRank, int newRank, const LeaderboardData& leaderboard);
    void Hide() override;

    bool CanPlayFlyGiftAnimation() const;  // true if every gift in sight has its picture
    void PlayFlyGiftAnimation(int sortingOrder);
    bool IsFlyAnimationPlaying() const { return _flyGiftAnimationSequence != nullptr; }

    void HidePopovers();
    void UpdateTheme();
    void UpdateNickname();

protected:
    void FillRow(leaderboards::RankRow& view, const Entry& entry) override;
    bool CanPlayScrollAnimation() const override;

private:
    std::vector<LeaderboardPlayerEntryView*> Entries() const;
    std::vector<LeaderboardPlayerEntryGift*> GetPrizesElements() const;
    void CompleteFlight();

    std::shared_ptr<PlayerEntryConfig> _config;
    Ref<TournamentsFlyGiftAnimation> _flyGiftAnimation;
    LeaderboardData _leaderboard;  // a copy, since the tournament sorts its own list again after every game
    Sequence::Pointer _flyGiftAnimationSequence;
};

}  // namespace vellicor::tournaments
