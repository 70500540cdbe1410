#pragma once

#include "engine/text/Text.h"
#include "liveops/leaderboards/LeaderboardPlayerEntryViewRank.h"
#include "liveops/tournaments/records/LeaderboardData.h"

namespace vellicor::tournaments {

class TournamentsController;
class TournamentsLeaderboardsScreenView;

// The look of a place that wins a trophy. The screen's template lists one for each kind of trophy.
struct RankData {
    static void Describe(auto& fields) {
        fields.template Class<RankData>();
        fields("type", &RankData::Type);
        fields("sprite", &RankData::RankSprite);
        fields("color", &RankData::Color);
        fields("tint", &RankData::Tint);
    }

    TrophyType Type = TrophyType::None;
    std::shared_ptr<Sprite> RankSprite;
    engine::Color Color = White;  // of the number
    engine::Color Tint = Clear;   // of the row behind the badge
    uint32_t MedalId = 0;
};

// The colours of the rows, which are looked up once for all of them.
struct LeaderboardPlayerEntryTheme {
    void UpdateColors(bool isMaintenance);
    Color SelectTitleColor(bool isPlayer, bool isHighlighted) const;

    Color Selector, Divider;

private:
    Color _title, _titleOutdated, _titleHighlighted;
    bool _isMaintenance = false;
};

// What all rows of one leaderboard share.
struct PlayerEntryConfig {
    static constexpr int HighlightedEntriesCount = 3;

    Ref<TournamentsController> Controller;
    Ref<TournamentsLeaderboardsScreenView> ScreenView;
    std::vector<RankData> RanksData;  // by place
    LeaderboardPlayerEntryTheme Theme;

    const RankData* RankAt(int place) const;  // returns null for a place without a trophy
    static std::string FormatScore(int score);
    // Returns what fits into the label's width. The player's row has the nickname, or else the word for "you".
    std::string FormatName(const Text& label, const LeaderboardUserData& user) const;
};

}  // namespace vellicor::tournaments
