/*
 * Collects wallets without a shared boost: either each badge offers its own ad, or there is no
 * offer at all. A tap on a badge sets the stage to Boosting and requests an ad; the callback
 * credits that badge on completion and, on the closing state, plays its animation or frees the
 * stage again.
 */
#include "ui/cards/collect/CollectOnlyStrategies.h"

namespace vellicor::ui::cards {

void PerBadgeStrategy::Initialize() {
    CollectStrategy::Initialize();
    SetButtonsContent(false);
    for (const auto& badge : RewardBadgeInstances) badge->SetButtonInteractable(false);  // until they have appeared
}

void PerBadgeStrategy::BuildShow(Sequence& show) {
    // The ad marks wait until the modifiers have raised the amounts.
    bool hasModifiers = HasModifierAnimations();
    // The argument decides whether the ad marks come in with the badges. With modifiers it is
    // false, and the loop below adds them later.
    show.Join(ShowBadgesSequence(!hasModifiers));
    if (hasModifiers) {
        TryAddModifierAnimations(show);
        // The end is read once before the loop, so the marks appear together. Read anew for each
        // badge, it would move on as the marks are added.
        float end = show.Duration();
        for (const auto& badge : RewardBadgeInstances) {
            if (badge->Data->CanBeBoosted()) show.Insert(end, badge->GetShowAdsBadgeSequence());
        }
    }
    show.Append(ButtonsContent->ShowSequence());
}

void PerBadgeStrategy::OnSubscribe() {
    CollectStrategy::OnSubscribe();
    for (const auto& badge : RewardBadgeInstances) badge->SetButtonInteractable(IsAdsEnable());
}

void PerBadgeStrategy::OnRewardedBadgeClick(JexoRewardBadgeBehaviour& badge) {
    JexoWalletData& wallet = *badge.Data;
    if (!IsAdsEnable() || Session->Now == Stage::Boosting || !wallet.RewardedEnable || wallet.IsRewardedCollected)
        return;
    Session->Now = Stage::Boosting;
    wallet.Report(&JexoWalletAnalyticsData::ClickOnReward);
    ReportBoost(JexoWidgetAnalytics::PaymentType::rewarded);
    Call(Widget.ClickSound);
    RequestAd([self = Shared(this), badge = Ref(&badge)](RewardedState state) {
        self->OnRewardedBadgeCallback(badge, state);
    });
}

// The badge is gone if its wallet was removed while the ad played.
void PerBadgeStrategy::OnRewardedBadgeCallback(const Ref<JexoRewardBadgeBehaviour>& badge, RewardedState state) {
    if (state == RewardedState::CompletedAd) {
        if (!badge) return;
        // The badge loses its button and mark as soon as the ad counts, before the closing state
        // arrives, so it cannot be tapped for a second ad.
        badge->SetButtonInteractable(false);
        badge->HideAdsBadgeImmediately();
        return Credit(*badge);
    }
    UpdateAdsAvailability();
    if (!Session->IsOpen()) return;
    if (badge && badge->Data->IsRewardedCollected) return PlayRewarded(*badge);
    // The ad gave nothing or the badge is gone, so the stage is freed and the other badges can be
    // tapped again.
    Session->EndBoosting();
}

void PerBadgeStrategy::PlayRewarded(JexoRewardBadgeBehaviour& badge) {
    // Once no further ad can be offered, the marks leave the other badges too, and the window
    // closes by itself after the count-up.
    if (!IsAdsEnable()) {
        for (const auto& other : RewardBadgeInstances) other->GetHideAdsBadgeSequence();
    }
    auto release = [this] {
        Session->EndBoosting();
        if (!IsAdsEnable()) Screen().CloseWindow();
    };
    BeginSkippableSequence(release).Append(badge.MultiplyAmountSequence(RewardedMultiplier));
    Screen().UpdateAdditionalAmountForChips();
}

// ---- Without a boost ----

// The base's Initialize is left out, so that the offer stays off whatever the wallets say.
void CollectOnlyStrategy::Initialize() {
    SetButtonsContent(false);
}

void CollectOnlyStrategy::BuildShow(Sequence& show) {
    // The ad marks are left out here, as there is nothing to boost; modifiers still raise the
    // amounts.
    show.Join(ShowBadgesSequence(false));
    TryAddModifierAnimations(show);
    Screen().AllowForceQuit(true);
}

}  // namespace vellicor::ui::cards
