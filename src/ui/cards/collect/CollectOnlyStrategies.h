#pragma once

#include "ui/cards/collect/CollectStrategy.h"

// The two strategies without a boost button.
namespace vellicor::ui::cards {

// Every badge that can be boosted takes a tap: one ad doubles that wallet alone. The screen closes by itself when the
// last of them has been boosted.
class PerBadgeStrategy : public CollectStrategy {
public:
    using CollectStrategy::CollectStrategy;

    bool IsAdsButtonOnBadgeEnable() const override { return true; }
    void Initialize() override;
    void OnSubscribe() override;
    void OnRewardedBadgeClick(JexoRewardBadgeBehaviour& badge) override;

protected:
    JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const override {
        return JexoWidgetAnalytics::BoosterType::x2_certain;
    }
    Vec2 ItemsOffset(const Layout& layout) const override { return layout.OffsetMinButton; }
    void BuildShow(Sequence& show) override;

private:
    void OnRewardedBadgeCallback(const Ref<JexoRewardBadgeBehaviour>& badge, RewardedState state);
    void PlayRewarded(JexoRewardBadgeBehaviour& badge);
};

// Nothing can be boosted: the badges appear and fly to their chips without waiting for the player.
class CollectOnlyStrategy : public CollectStrategy {
public:
    using CollectStrategy::CollectStrategy;

    void Initialize() override;
    void RestoreButtonsState() override { ButtonsContent->SetAlpha(0); }

protected:
    JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const override {
        return JexoWidgetAnalytics::BoosterType::default_;
    }
    Vec2 ItemsOffset(const Layout& layout) const override { return layout.OffsetMinFullscreen; }
    void BuildShow(Sequence& show) override;
    void OnShowEnded(bool) override { Screen().AllowForceQuit(false); }
    bool SkipsShowInScreencast() const override { return false; }
};

}  // namespace vellicor::ui::cards
