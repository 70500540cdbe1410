#pragma once

#include "engine/drawing/Image.h"
#include "liveops/tournaments/records/TournamentsWords.h"
#include "ui/banners/BannerLook.h"

namespace vellicor::tournaments {

class TournamentEvent;

// The player's place on the main leaderboard: on the medal of a place that wins a trophy, or else on a plain pill.
class TournamentsBannerContentRanked : public Component {
public:
    struct RankInfo {
        static void Describe(auto& fields) {
            fields.template Class<RankInfo>();
            fields("type", &RankInfo::Type);
            fields("sprite", &RankInfo::Sprite);
            fields("color", &RankInfo::Color);
        }
        TrophyType Type = TrophyType::None;
        std::shared_ptr<engine::Sprite> Sprite;
        engine::Color Color;  // of the number
        uint32_t MedalId = 0;
    };

    static void Describe(auto& fields) {
        using Self = TournamentsBannerContentRanked;
        fields.template Class<Self, Component>();
        fields("ranksInfo", &Self::_ranksInfo);
        fields("trophyImage", &Self::_rankedBadgeTrophyImage);
        fields("trophyText", &Self::_rankedBadgeTrophyText);
        fields("trophyWidth", &Self::_rankedBadgeWithTrophiesWidth);
        fields("plainBadge", &Self::_rankedBadge);
    }

    void ConfigureState(const TournamentEvent& currentTournament);  // the player must have a place

private:
    std::vector<RankInfo> _ranksInfo;
    Ref<Image> _rankedBadgeTrophyImage;
    Ref<Text> _rankedBadgeTrophyText;
    float _rankedBadgeWithTrophiesWidth = 32;
    Ref<ui::TextPill> _rankedBadge;
};

// What the active and the completed look share: the score with its icon, and either a picture or the player's place.
// The template may leave out any of these.
class TournamentBannerStateBase : public ui::banners::BannerLook {
public:
    static void Describe(auto& fields) {
        using Self = TournamentBannerStateBase;
        fields.template Class<Self, ui::banners::BannerLook>();
        fields("description", &Self::_description);
        fields("specialIcon", &Self::_specialIcon);
        fields("specialIconShadow", &Self::_specialIconShadow);
        fields("contentDefault", &Self::_contentDefault);
        fields("contentRanked", &Self::_contentRanked);
    }

    virtual void UpdateState(const TournamentEvent& tournament);

protected:
    virtual std::optional<int64_t> GetScore(const TournamentEvent& tournament) const = 0;  // nullopt shows none

private:
    void UpdateDescription(const TournamentEvent& tournament);
    void UpdateContent(const TournamentEvent& tournament);

    Ref<ui::TextPill> _description;
    Ref<Image> _specialIcon;
    Ref<Node> _specialIconShadow;  // only the star has one
    Ref<Node> _contentDefault;
    Ref<TournamentsBannerContentRanked> _contentRanked;
};

class TournamentUiBannerStateActive : public TournamentBannerStateBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentUiBannerStateActive, TournamentBannerStateBase>();
        fields("badge", &TournamentUiBannerStateActive::_badgeContainer);
    }

    void UpdateState(const TournamentEvent& tournament) override;

private:
    std::optional<int64_t> GetScore(const TournamentEvent& tournament) const override;

    Ref<Node> _badgeContainer;  // says that the player's places have changed since they last looked
};

class TournamentUiBannerStateCompleted : public TournamentBannerStateBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentUiBannerStateCompleted, TournamentBannerStateBase>();
    }

private:
    std::optional<int64_t> GetScore(const TournamentEvent& tournament) const override;
};

}  // namespace vellicor::tournaments
