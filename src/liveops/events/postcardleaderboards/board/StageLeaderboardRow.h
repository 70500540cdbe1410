#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/postcardleaderboards/ui/RaceLooks.h"
#include "liveops/leaderboards/LeaderboardPlayerEntryViewRank.h"
#include "liveops/leaderboards/RankRow.h"
#include "liveops/leaderboards/TapThroughCloser.h"

namespace vellicor::postcardleaderboards {

// What all rows of a leaderboard share.
struct PlayerEntryConfig {
    static constexpr int HighlightedEntriesCount = 3;

    RaceLooks Looks;
    LeaderboardData Board;
    bool IsMaintenance = false;
    Color Title, TitleHighlighted, TitleOutdated, Selector, Divider;

    void UpdateColors();
    Color SelectTitleColor(bool isPlayer, int place) const;
};

// Explains, beside a rival's name, why the row is out of date. A press anywhere closes it.
class LeaderboardPlayerEntryPopover : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LeaderboardPlayerEntryPopover, Component>();
        fields("text", &LeaderboardPlayerEntryPopover::_text);
        fields("closeButton", &LeaderboardPlayerEntryPopover::_closeButton);
        fields("additionalHeight", &LeaderboardPlayerEntryPopover::_additionalHeight);
    }

    void SetState(bool isShown);

private:
    Ref<Text> _text;
    Ref<leaderboards::TapThroughCloser> _closeButton;
    float _additionalHeight = 32;
};

// One row of a stage's leaderboard: the place, with a crown once that player has finished; the name; the score.
class StageLeaderboardRow : public leaderboards::RankRow {
public:
    static void Describe(auto& fields) {
        using Self = StageLeaderboardRow;
        fields.template Class<Self, RankRow>();
        fields("rank", &Self::_rank);
        fields("username", &Self::_username);
        fields("score", &Self::_score);
        fields("counterImage", &Self::_counterImageRt);
        fields("specialIcon", &Self::_specialIcon);
        fields("specialIconPaddingToRight", &Self::_specialIconPaddingToRight);
        fields("specialIconPaddingToLeft", &Self::_specialIconPaddingToLeft);
        fields("highlighter", &Self::_highlighter);
        fields("divider", &Self::_divider);
        fields("button", &Self::_button);
        fields("popoverTemplate", &Self::_popoverTemplate);
        fields("popoverOffset", &Self::_popoverOffset);
    }

    // `index` is the place to show, from 0.
    void ConfigureEntryView(std::shared_ptr<const PlayerEntryConfig> config, int index, LeaderboardUserData userInfo,
                            bool hasDivider);

    void SetScore(int scoreCurrent, int scoreMax) override;
    Tween::Pointer CreatePlaceChangeAnimation(const PlaceChange& change) override;
    void OnHide() override { HidePopover(); }

    void OnCreated() override;
    void OnResized() override;

private:
    bool IsOnPodium(int place) const;
    std::optional<leaderboards::RankLook> LookAt(int place) const;
    void StyleRankText(Text& number, int place) const;
    void ShowScore(uint32_t score, uint32_t widest);
    void ShowPopover();
    void HidePopover();

    Ref<leaderboards::LeaderboardPlayerEntryViewRank> _rank;
    Ref<Text> _username, _score;
    Ref<Rectangle> _counterImageRt;  // it follows the score's width, like the next
    Ref<Rectangle> _specialIcon;     // may be null
    float _specialIconPaddingToRight = 0, _specialIconPaddingToLeft = 0;
    Ref<Graphic> _highlighter, _divider;
    Ref<Button> _button;
    std::shared_ptr<Template> _popoverTemplate;
    float _popoverOffset = 32;

    std::shared_ptr<const PlayerEntryConfig> _config;
    LeaderboardUserData _userInfo;
    int _index = 0;
    Vec2 _defaultMaxOffset;  // of the name, beside a score without a width
    Ref<LeaderboardPlayerEntryPopover> _popover;
};

}  // namespace vellicor::postcardleaderboards
