#pragma once

#include "ui/cards/collect/CollectStrategy.h"

// The strategies with a boost button: one ad, or one skip-it, boosts the whole screen.
namespace vellicor::ui::cards {

// Their common flow. Unless a derived class says otherwise, it multiplies every wallet that allows a boost.
class BoostButtonStrategy : public CollectStrategy {
public:
    using CollectStrategy::CollectStrategy;

    void Initialize() override;
    void StopAnimations() override;

protected:
    using MultiplierLook = JexoWidgetsRewardedMultipliersSettings::MultiplierSettings;

    Vec2 ItemsOffset(const Layout& layout) const override { return layout.OffsetMinTwoButtons; }
    void BuildShow(Sequence& show) override;
    void OnShowEnded(bool wasCutShort) override;
    void OnRewardedClick() override;

    // The buttons come in by a sequence of their own, so the window takes input while the collect button still waits.
    virtual Sequence::Pointer ShowButtonsSequence() { return ButtonsContent->ShowSequence(); }
    void FinishShowingButtons() { SafeKill(std::exchange(_showButtonSequence, nullptr)); }
    virtual const char* BoostTextKey() const;
    void SetAdsButtonText(bool needUpdateSize);

    // Returns those of the candidates that the boost goes to.
    virtual RewardBadges ChooseBoosted(const RewardBadges& candidates) { return candidates; }
    // Adds the multiplier's animation and the collect button's return. Returns the time at which the amounts count up.
    virtual float BuildBoost(Sequence& boost, const MultiplierLook& look);
    virtual void PlayRewarded(const RewardBadges& boosted);

private:
    void SetAdsButtonIcon();
    void PurchaseSkip();
    void PerformBoost(bool useSkip);
    void OnRewardedCallback(RewardedState state);
    void Grant();

    bool _useSkip = false;
    Sequence::Pointer _showButtonSequence;
};

class DoubleAllStrategy : public BoostButtonStrategy {
public:
    using BoostButtonStrategy::BoostButtonStrategy;

protected:
    JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const override {
        return JexoWidgetAnalytics::BoosterType::x2_all;
    }
};

// The badges bounce in random order, and the one that bounces last is doubled.
class DoubleRandomStrategy : public BoostButtonStrategy {
public:
    static constexpr size_t BadgeBouncesCount = 10;

    using BoostButtonStrategy::BoostButtonStrategy;

    void SetButtonLayout() override;

protected:
    JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const override {
        return JexoWidgetAnalytics::BoosterType::x2_random;
    }
    const char* BoostTextKey() const override;
    RewardBadges ChooseBoosted(const RewardBadges& candidates) override;
    float BuildBoost(Sequence& boost, const MultiplierLook& look) override;

private:
    RewardBadges _rewardBadgeBouncesOrder;
};

// A selector sweeps over several multipliers, and the boost tap stops it.
class MultiplyAllStrategy : public BoostButtonStrategy {
public:
    using BoostButtonStrategy::BoostButtonStrategy;

    void Initialize() override;
    void RestoreButtonsState() override;
    void OnSubscribe() override;
    void StopAnimations() override;

protected:
    JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const override {
        return JexoWidgetAnalytics::BoosterType::xN_all;
    }
    void BuildShow(Sequence& show) override;
    Sequence::Pointer ShowButtonsSequence() override;
    void OnRewardedClick() override;
    void PlayRewarded(const RewardBadges& boosted) override;

private:
    JexoWalletsRewardedMultiplierSelector& Selector() const { return *View().RewardedMultiplierSelector; }
    void OnMultiplierChanged(float multiplier);

    bool _hasChosen = false;  // the player has stopped the selector
};

}  // namespace vellicor::ui::cards
