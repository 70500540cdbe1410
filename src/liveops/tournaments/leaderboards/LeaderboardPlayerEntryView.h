#pragma once

#include "engine/assets/Template.h"
#include "liveops/leaderboards/RankRow.h"
#include "liveops/tournaments/leaderboards/LeaderboardPlayerEntryGift.h"
#include "liveops/tournaments/leaderboards/PlayerAvatarView.h"
#include "liveops/tournaments/leaderboards/PlayerEntryConfig.h"

namespace vellicor::tournaments {

// The pencil after the player's name. Its touch area also covers the name.
class LeaderboardPlayerEntryChangeNicknameButton : public Component {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardPlayerEntryChangeNicknameButton;
        fields.template Class<Self, Component>();
        fields("button", &Self::_button);
        fields("buttonOffsetY", &Self::_buttonOffsetY);
    }

    void SetButtonWidth(float width);
    void OnCreated() override;

private:
    Ref<Button> _button;  // anchored to the right edge, over the full height
    float _buttonOffsetY = -10;
};

// One row of a tournament's leaderboard. From the left it has the place, the avatar, the name, the nickname button, the
// gift, the star or cup, and the score. It creates the avatar, the button and the gift when it first needs them.
class LeaderboardPlayerEntryView : public leaderboards::RankRow {
public:
    static void Describe(auto& fields) {
        using Self = LeaderboardPlayerEntryView;
        fields.template Class<Self, RankRow>();
        fields("giftTemplate", &Self::_giftTemplate);
        fields("changeNicknameButtonTemplate", &Self::_changeNicknameButtonTemplate);
        fields("giftPaddingToRight", &Self::_giftPaddingToRight);
        fields("buttonChangeNicknamePaddingToRight", &Self::_buttonChangeNicknamePaddingToRight);
        fields("specialIconPaddingToRight", &Self::_specialIconPaddingToRight);
        fields("specialIconPaddingToLeft", &Self::_specialIconPaddingToLeft);
        fields("avatarPaddingToRight", &Self::_avatarPaddingToRight);
        fields("nicknamePaddingToRight", &Self::_nicknamePaddingToRight);
        fields("defaultMinOffset", &Self::_defaultMinOffset);
        fields("defaultMaxOffset", &Self::_defaultMaxOffset);
        fields("sizeStar", &Self::_sizeStar);
        fields("sizeCup", &Self::_sizeCup);
        fields("username", &Self::_username);
        fields("score", &Self::_score);
        fields("specialIcon", &Self::_specialIcon);
        fields("highlighter", &Self::_highlighter);
        fields("selector", &Self::_selector);
        fields("divider", &Self::_divider);
        fields("tint", &Self::_tint);
        fields("rank", &Self::_rank);
    }

    // `index` is the place to show, from 0.
    void ConfigureEntryView(std::shared_ptr<const PlayerEntryConfig> config, int index,
                            std::shared_ptr<const LeaderboardUserData> userInfo, bool hasDivider);
    void SetScore(int scoreCurrent, int scoreMax) override;  // it outlasts later calls of ConfigureEntryView
    void UpdateLayout();                                     // this also cuts the name to the new width
    void ApplyThemed();

    bool IsPlayer() const { return _userInfo->IsPlayer(); }
    bool IsRanked() const { return _config->RankAt(_index) != nullptr; }
    bool IsHighlighted() const { return IsPlayer() || _index < PlayerEntryConfig::HighlightedEntriesCount; }
    bool HasGiftToReceive() const { return _hasGiftToReceive; }
    LeaderboardPlayerEntryGift* Gift() const { return _gift.Get(); }  // null until a place of this row has had one

    Tween::Pointer CreatePlaceChangeAnimation(const PlaceChange& change) override;
    void HidePopover();
    void OnScrollChanged() override { HidePopover(); }
    void OnHide() override;
    void OnResized() override;

private:
    struct ManualScore {
        int Current, Max;
    };

    void ShowRank();
    void ShowScore();
    void ShowSpecialIcon();
    void ShowAvatar();
    void ShowChangeNicknameButton();
    void ShowGift(int place);
    Color TitleColor() const { return _config->Theme.SelectTitleColor(IsPlayer(), IsHighlighted()); }
    Tween::Pointer CreateGiftStateChangeAnimation(int newRank, bool fromZeroFade);
    Tween::Pointer CreateMedalStateChangeAnimation(int newRank, bool fromZeroFade);

    std::shared_ptr<Template> _giftTemplate, _changeNicknameButtonTemplate;  // both are optional
    float _giftPaddingToRight = 0, _buttonChangeNicknamePaddingToRight = 0, _specialIconPaddingToRight = 0;
    float _specialIconPaddingToLeft = 0, _avatarPaddingToRight = 0, _nicknamePaddingToRight = 0;
    Vec2 _defaultMinOffset{68, -10}, _defaultMaxOffset{-16, 10};  // of the name, in a row without other parts
    float _sizeStar = 20, _sizeCup = 16;
    Ref<Text> _username, _score;
    Ref<Image> _specialIcon;
    Ref<Node> _highlighter;  // seen on the player's row, with the selector in it
    Ref<Graphic> _selector, _divider;
    Ref<Graphic> _tint;  // optional; it takes the colour of the place's trophy
    Ref<leaderboards::LeaderboardPlayerEntryViewRank> _rank;

    std::shared_ptr<const PlayerEntryConfig> _config;
    std::shared_ptr<const LeaderboardUserData> _userInfo;
    int _index = 0;
    bool _hasGiftToReceive = false;
    std::optional<ManualScore> _manualScore;
    Ref<PlayerAvatarView> _avatarView;
    Ref<LeaderboardPlayerEntryGift> _gift;
    Ref<LeaderboardPlayerEntryChangeNicknameButton> _changeNicknameButton;
};

}  // namespace vellicor::tournaments
