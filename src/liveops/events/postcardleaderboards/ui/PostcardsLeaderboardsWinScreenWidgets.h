#pragma once

#include "liveops/events/kit/ui/WinScreenWidgets.h"

namespace vellicor::postcardleaderboards {

// The art of the promo card, with a picture of its own for Arabic.
class PostcardsLeaderboardsWinScreenPromoWidgetScriptableData : public events::EventArtScriptableData {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsWinScreenPromoWidgetScriptableData;
        fields.template Class<Self, events::EventArtScriptableData>();
        fields("spriteRtl", &Self::SpriteRtl);
        fields("imageScaleForRtl", &Self::ImageScaleForRtl);
    }

    std::shared_ptr<Sprite> SpriteRtl;  // may be null
    bool ImageScaleForRtl = true;
};

// What a race offers to the win screen: its leaderboard or a promo card, and the keys that the picture has earned.
class PostcardsLeaderboardsFeatureWinScreenWidgets : public events::WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

    void SetupWidgetLogic(const events::WidgetSetups& setups) override;

private:
    using Card = std::shared_ptr<ui::cards::JexoWidgetDataPair>;

    void ReportShow(events::KitEvent& event, const events::WidgetReport& report) override;
    void ReportAction(events::KitEvent& event, const events::AnalyticsWord& action,
                      const events::WidgetReport& report) override;
    bool MayShowCard(events::KitEvent& event) const override;
    bool MayShowWallet(events::KitEvent& event) const override;
    bool HasProgress(events::KitEvent& event) const override;
    bool HasWalletProgress(events::KitEvent& event) const override;
    Card MakeCard(events::KitEvent& event, WidgetType type) override;
    void OnTap(events::KitEvent& event) override;

    Card GetProgressWidget(events::KitEvent& event) const;
    Card GetPromoWidget(events::KitEvent& event);

    bool _followsOwnLevels = false;  // so the leaderboard card lies on the event's own colours
};

}  // namespace vellicor::postcardleaderboards
