/*
 * Runs a boost that is paid for by an ad or a skip-it and multiplies wallets on the collect
 * screen. A tap leads through PerformBoost to OnRewardedCallback, which first credits the wallets
 * in Grant and later, on the closing state, plays the result or brings the buttons back.
 * Session->Now stays at Boosting meanwhile and turns away further taps until EndBoosting. The
 * derived strategies change which wallets win, how the multiplier is found and how the boost
 * looks.
 */
#include "ui/cards/collect/BoostButtonStrategies.h"

#include <fmt/format.h>

#include <span>

#include "core/extensions/TextMask.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/ILocalizationFileProvider.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/Constants.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

namespace {

// The list is taken by value, so the filter works on a copy and leaves the caller's badges alone.
// The null test comes first because the flag is read through the badge.
RewardBadges BadgesWith(bool JexoWalletData::*flag, RewardBadges badges) {
    std::erase_if(badges, [&](const auto& badge) { return !badge || !(*badge->Data.*flag); });
    return badges;
}

std::string BoostText(const char* key, float multiplier) {
    const auto& texts = *Ref(presentation::LocalizationControllerBase::Instance());
    std::string number = fmt::format("{}", multiplier);
    std::string separator = texts.Provider()->GetSeparator(presentation::SeparatorType::NumberDecimalSeparator);
    // With a comma as the separator, 1.5 becomes 1,5. A number without a point, or a language
    // without a separator, leaves the text as formatted.
    if (size_t point = number.find('.'); point != number.npos && !separator.empty())
        number.replace(point, 1, separator);
    return presentation::FixIfArabic(texts, FillMask(texts.GetValueByKey(key), number));
}

}  // namespace

// ---- The buttons ----

void BoostButtonStrategy::Initialize() {
    CollectStrategy::Initialize();
    SetButtonsContent(true);
    ButtonsContent->SetAlpha(1);
    SetAdsButtonIcon();
    SetAdsButtonText(true);
}

void BoostButtonStrategy::SetAdsButtonIcon() {
    JexoWalletsCollectScreenButtonAds& button = *View().ButtonsContentTwoButtons->ButtonAds;
    // The skip-it's icon also appears when the skip-it must still be bought, since the tap then
    // starts the purchase and not an ad.
    if (const auto& skip = Widget.SkipIt; skip && (skip->CanSkip() || skip->CanPurchaseSkip())) {
        return button.SetIcon(skip->GetIcon());
    }
    // The old icon is cleared first, so none is left over when there is no default icon data.
    button.SetIcon({});
    if (Widget.DefaultAdsButtonIconData) button.ApplyDefaultIconData(*Widget.DefaultAdsButtonIconData);
}

const char* BoostButtonStrategy::BoostTextKey() const {
    return Constants::Localization::Boost;
}

void BoostButtonStrategy::SetAdsButtonText(bool needUpdateSize) {
    View().ButtonsContentTwoButtons->ButtonAds->UpdateText(BoostText(BoostTextKey(), RewardedMultiplier),
                                                           needUpdateSize);
}

void BoostButtonStrategy::BuildShow(Sequence& show) {
    show.Join(ShowBadgesSequence(false));
    TryAddModifierAnimations(show);
}

void BoostButtonStrategy::OnShowEnded(bool wasCutShort) {
    // The sequence is built in both cases. After a show that was cut short it is ended at once, so
    // the player need not wait for the buttons.
    _showButtonSequence = MakeTaggedSequence(&View())->Append(ShowButtonsSequence());
    if (wasCutShort) FinishShowingButtons();
}

void BoostButtonStrategy::StopAnimations() {
    FinishShowingButtons();
    CollectStrategy::StopAnimations();
}

// ---- Paying ----

void BoostButtonStrategy::OnRewardedClick() {
    // IsBoosted limits the screen to one boost, while the stage blocks a second tap during an ad
    // or a purchase.
    if (!IsAdsEnable() || Session->Now == Stage::Boosting || Session->IsBoosted) return;
    Call(Widget.ClickSound);  // here, since a boost also begins by itself once its skip-it is bought
    const auto& skip = Widget.SkipIt;
    if (skip && skip->CanSkip()) {
        PerformBoost(true);
    } else if (skip && skip->CanPurchaseSkip()) {
        PurchaseSkip();
    } else {
        PerformBoost(false);
    }
}

void BoostButtonStrategy::PurchaseSkip() {
    // The stage blocks taps while the purchase is pending. The callback frees it in either case,
    // so a purchase that brought no skip-it leaves the buttons usable; they have not been hidden
    // yet.
    Session->Now = Stage::Boosting;
    Widget.SkipIt->PurchaseSkip(WhileLive([this] {
        Session->EndBoosting();
        if (Widget.SkipIt->CanSkip()) PerformBoost(true);
    }));
}

void BoostButtonStrategy::PerformBoost(bool useSkip) {
    using enum JexoWidgetAnalytics::PaymentType;
    _useSkip = useSkip;
    Session->Now = Stage::Boosting;
    ReportBoost(useSkip ? skipit : rewarded);
    FinishShowingButtons();  // or it would bring them back
    ButtonsContent->SetAlpha(0);
    // The callback holds a shared reference, which keeps the strategy alive until the ad has
    // reported back.
    if (!useSkip) return RequestAd([self = Shared(this)](RewardedState state) { self->OnRewardedCallback(state); });
    // A skip-it has no ad to report progress, so the two states are sent by hand in the order the
    // callback needs: first the credit, then the display.
    OnRewardedCallback(RewardedState::CompletedAd);
    OnRewardedCallback(RewardedState::FinallyDone);
}

void BoostButtonStrategy::OnRewardedCallback(RewardedState state) {
    if (state == RewardedState::CompletedAd) return Grant();
    UpdateAdsAvailability();
    // The credit has already been given by now, so a window closed in the meantime costs the
    // player just the animation.
    if (!Session->IsOpen()) return;
    if (Session->IsBoosted) return PlayRewarded(BadgesWith(&JexoWalletData::IsRewardedCollected, RewardBadgeInstances));
    // Nothing was boosted, so the buttons return and the stage is freed for another try.
    ButtonsContent->SetAlpha(1);
    Session->EndBoosting();
}

void BoostButtonStrategy::Grant() {
    // The wallets may have been removed while the ad played. The skip-it is not spent on nothing.
    RewardBadges candidates = BadgesWith(&JexoWalletData::RewardedEnable, RewardBadgeInstances);
    if (candidates.empty()) return;
    // The lambda refers to the local candidates, so it has to be run before Grant returns and must
    // not be stored.
    const Action grant = [&] {
        for (const auto& badge : ChooseBoosted(candidates)) {
            if (badge) Credit(*badge);
        }
    };
    _useSkip ? Widget.SkipIt->Apply(grant) : grant();
}

// ---- Showing the boost ----

void BoostButtonStrategy::PlayRewarded(const RewardBadges& boosted) {
    SetButtonsContent(false);
    OnSubscribe();
    const auto& settings = Widget.RewardedData.MultipliersSettings;
    // The look is null without multiplier settings, without a boosted badge, or when the settings
    // have no entry for this multiplier.
    const MultiplierLook* look = settings && !boosted.empty() ? settings->Find(RewardedMultiplier) : nullptr;
    if (look) {
        // The buttons start invisible because BuildBoost fades them in again through their show
        // sequence.
        ButtonsContent->SetAlpha(0);
        Sequence& boost = BeginSkippableSequence([this] { EndBoost(); });
        float countUp = BuildBoost(boost, *look);
        for (const auto& badge : boosted) {
            // The amounts of the boosted badges count up together at the time BuildBoost returned,
            // and each shine follows by a fixed offset.
            boost.Insert(countUp, badge->MultiplyAmountSequence(RewardedMultiplier))
                ->Insert(countUp + RewardedStrategyShineOffset, badge->GetShineSequence());
        }
    } else {
        // There is no picture for this multiplier, but the player must still see the result and be able to leave.
        for (const auto& badge : boosted) badge->MultiplyAmountSequence(RewardedMultiplier)->Kill();
        ButtonsContent->SetAlpha(1);
        Session->EndBoosting();
    }
    Screen().UpdateAdditionalAmountForChips();
}

float BoostButtonStrategy::BuildBoost(Sequence& boost, const MultiplierLook& look) {
    JexoWalletsRewardedMultiplierAnimation& multiplier = *View().RewardedMultiplierAnimation;
    boost.Append(multiplier.ShowSequence(look))
        ->Insert(RewardedStrategyShowDelay, ButtonsContent->ShowSequence())
        ->Join(multiplier.HideSequence());
    return RewardedStrategyShowDelay;
}

// ---- One wallet by chance ----

const char* DoubleRandomStrategy::BoostTextKey() const {
    // With a single badge there is nothing to draw, so the text does not speak of chance.
    return RewardBadgeInstances.size() == 1 ? Constants::Localization::Boost : Constants::Localization::RandomBoost;
}

void DoubleRandomStrategy::SetButtonLayout() {
    BoostButtonStrategy::SetButtonLayout();
    SetAdsButtonText(true);  // only one badge may be left
}

// Every candidate bounces once before any bounces again, so each is equally likely to be the last.
RewardBadges DoubleRandomStrategy::ChooseBoosted(const RewardBadges& candidates) {
    // The order is kept for BuildBoost, which must show the draw that was credited. With 3
    // candidates, 9 bounces make three full rounds and the tenth is the first draw from a refilled
    // pool, so each wins with a chance of 1/3. Candidates must not be empty, or the pool could
    // never be filled; Grant returns before that.
    _rewardBadgeBouncesOrder.clear();
    RewardBadges pool;
    while (_rewardBadgeBouncesOrder.size() < BadgeBouncesCount) {
        if (pool.empty()) pool = candidates;
        // The index has to lie below the pool's size: with 3 badges left it is 0, 1 or 2.
        auto drawn = pool.begin() + App().GetRandom().Range(0, static_cast<int>(pool.size()));
        _rewardBadgeBouncesOrder.push_back(*drawn);
        pool.erase(drawn);
    }
    return {_rewardBadgeBouncesOrder.back()};
}

float DoubleRandomStrategy::BuildBoost(Sequence& boost, const MultiplierLook& look) {
    // ChooseBoosted must have run before, since back() needs an entry. The entry can be null if
    // the badge was removed after the draw.
    Ref<JexoRewardBadgeBehaviour> winner = _rewardBadgeBouncesOrder.back();
    if (RewardBadgeInstances.size() == 1 || !winner) {
        boost.Insert(RewardedStrategyShowDelay, ButtonsContent->ShowSequence());
        return RewardedStrategyShowDelay;
    }
    float time = RewardedRandomBounceInitialDelay;
    // The first nine entries bounce and the tenth, the winner, shakes instead. The time advances
    // even for a badge that is gone, so the rhythm keeps its gaps.
    for (const auto& badge : std::span(_rewardBadgeBouncesOrder).first(BadgeBouncesCount - 1)) {
        if (badge) boost.Insert(time, badge->BounceItemSequence());
        time += RewardedRandomBounceBetweenDelay;
    }
    boost.Insert(time, winner->ShakeItemSequence());

    JexoWalletsRewardedMultiplierAnimation& multiplier = *View().RewardedMultiplierAnimation;
    // The duration is read before the append, so it marks the end of the shake, where the
    // multiplier appears. The count-up starts one delay after that, together with the multiplier's
    // flight to the winner.
    float countUp = boost.Duration() + RewardedStrategyShowDelay;
    boost.Append(multiplier.ShowSequence(look))
        ->Join(ButtonsContent->ShowSequence())
        ->Insert(countUp, multiplier.MoveAndHideSequence(*winner->GetNode()));
    return countUp;
}

// ---- The selector ----

void MultiplyAllStrategy::Initialize() {
    constexpr float SpaceOnTablet = 2, SpaceOnPhone = 3;
    View().ContentLayoutElements.SpaceBeforeItemsParent->SetFlexibleHeight(ScreenUtils::IsTablet() ? SpaceOnTablet
                                                                                                   : SpaceOnPhone);
    Selector().GetNode()->SetActive(true);
    // Clearing first keeps a repeated Initialize from subscribing twice. The settings are
    // dereferenced on the next line, so this strategy needs multiplier settings.
    Selector().OnMultiplierChanged.Clear();
    Selector().Initialize(*Widget.RewardedData.MultipliersSettings);
    Selector().OnMultiplierChanged.Add(this, &MultiplyAllStrategy::OnMultiplierChanged);
    BoostButtonStrategy::Initialize();
    // The selector's starting value is fetched by hand, so the multiplier and the button's text
    // match it before the first change is reported.
    OnMultiplierChanged(Selector().Multiplier());
}

void MultiplyAllStrategy::OnMultiplierChanged(float multiplier) {
    RewardedMultiplier = multiplier;
    SetAdsButtonText(false);  // the icon should not jitter while the value changes
}

void MultiplyAllStrategy::BuildShow(Sequence& show) {
    // The selector stays hidden during the show, because it comes in later with the buttons.
    Selector().SetAlpha(0);
    BoostButtonStrategy::BuildShow(show);
}

Sequence::Pointer MultiplyAllStrategy::ShowButtonsSequence() {
    Sequence::Pointer selector = Selector().ShowSequence();
    Action sweep = WhileLive([this] {
        // The sweep begins when the selector has finished appearing, unless it has been stopped by
        // then.
        if (!Selector().IsStoped()) Selector().StartAnimation();
    });
    OnEnd(*selector, sweep, sweep);
    return Sequence::Make()->Append(BoostButtonStrategy::ShowButtonsSequence())->Join(selector);
}

void MultiplyAllStrategy::RestoreButtonsState() {
    BoostButtonStrategy::RestoreButtonsState();
    // After a boost the selector stays hidden, since there is no further multiplier to choose.
    Selector().SetAlpha(Session->IsBoosted ? 0 : 1);
}

void MultiplyAllStrategy::OnSubscribe() {
    BoostButtonStrategy::OnSubscribe();
    // It stood still while another window covered the screen.
    if (!_hasChosen && Selector().IsStoped()) Selector().StartAnimation();
}

void MultiplyAllStrategy::StopAnimations() {
    // Selector() reaches through the view, so it must not be called once the view is gone.
    if (Session->View) Selector().StopAnimation();
    BoostButtonStrategy::StopAnimations();
}

void MultiplyAllStrategy::OnRewardedClick() {
    if (Session->Now == Stage::Boosting) return;
    // After an ad that gave nothing, the multiplier stays as it was chosen.
    if (std::exchange(_hasChosen, true)) return BoostButtonStrategy::OnRewardedClick();
    // The stage blocks a second tap while the selection plays.
    Session->Now = Stage::Boosting;
    Selector().StopAnimation();
    BeginSequence().Append(Selector().SelectSequence())->OnKill([self = Shared(this)] {
        // The stage has to be freed first, or the base's OnRewardedClick below would take this tap
        // for a second one and return.
        self->Session->EndBoosting();
        // The selection is completed whenever the view still exists, but the boost goes on just if
        // the window is open too.
        if (self->Session->View) self->Selector().CompleteSelection();
        if (self->Session->IsOpen()) self->BoostButtonStrategy::OnRewardedClick();
    });
}

void MultiplyAllStrategy::PlayRewarded(const RewardBadges& boosted) {
    Selector().SetAlpha(0);
    BoostButtonStrategy::PlayRewarded(boosted);
}

}  // namespace vellicor::ui::cards
