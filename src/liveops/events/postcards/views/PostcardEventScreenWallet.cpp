/*
 * Shows the wallet's balance and plays the flights of currency into it and out of it. Init must
 * come before the first animation, since the animations read _settings. Income and spending each
 * keep one running sequence, and both are stopped before a new one starts. The number changes
 * through UpdateCurrencyValue, whether it is set directly or by a step of an animation.
 */
#include "liveops/events/postcards/views/PostcardEventScreenWallet.h"

#include "liveops/events/kit/ui/EventUiAssets.h"
#include "ui/cards/CardTools.h"

namespace vellicor::postcards {

void PostcardEventScreenWallet::Init(int sortingOrder, AnimationSettings settings) {
    _settings = std::move(settings);
    for (const Ref<Canvas>& layer : _animationCanvases) {
        layer->SetOverrideSorting(true);
        layer->SetSortingOrder(sortingOrder + _settings->AdditionalSortingOrder);
    }
    events::ShowArt(_walletCurrencyIcon, _settings->CurrencyIcon);
    events::ShowArt(_currencyAnimationImage, _settings->CurrencyIconLarge);
    events::ShowArt(_currencyAnimationImageShadow, _settings->CurrencyIconLargeShadow);
}

void PostcardEventScreenWallet::SetState(bool active, uint32_t value) {
    GetNode()->SetActive(active);
    if (active) UpdateCurrencyValue(value);
}

void PostcardEventScreenWallet::UpdateCurrencyValue(uint32_t value) {
    // The text is rebuilt only when the number changes. Before the first call _currentValue is
    // empty and differs from any number, so even 0 gets written.
    if (std::exchange(_currentValue, value) != value) SetText(std::to_string(value));
}

void PostcardEventScreenWallet::TryStopAnimation() {
    // The field is cleared before the kill, so a callback run by the kill finds no sequence to
    // stop again.
    SafeKill(std::exchange(_getRewardAnimationSequence, nullptr), true);  // its end puts the pulsing icon at rest
    SafeKill(std::exchange(_spendSequence, nullptr));
}

// ---- Earning ----

void PostcardEventScreenWallet::LaunchAnimationLogic(uint32_t startValue, uint32_t value, uint32_t endValue,
                                                     Action onCoin) {
    // Stopping comes first: bringing an earlier income to its end may write that run's own end
    // value, which startValue then replaces.
    TryStopAnimation();
    UpdateCurrencyValue(startValue);
    const auto land = [this, onCoin = std::move(onCoin)](uint32_t fragment) {
        // Each landing adds to the number on show: from 10, fragments of 2 and 3 show 12 and then
        // 15.
        UpdateCurrencyValue(*_currentValue + fragment);
        Call(onCoin);
    };
    _getRewardAnimationSequence = _income->Launch({.Amount = value,
                                                   .Text = value == 0 ? "+" : "+" + std::to_string(value),
                                                   .Target = _walletCurrencyIcon->GetRectangle(),
                                                   .OnLanded = WhileAlive(this, land),
                                                   .IsMirrored = ui::cards::IsArabicLanguage()},
                                                  _settings->Income);
    // The final number is set outright, so it does not depend on the sum of the fragments.
    _getRewardAnimationSequence->OnComplete(this, [this, endValue] { UpdateCurrencyValue(endValue); });
}

// ---- Spending ----

events::SpendFlight::Flight PostcardEventScreenWallet::Fly(const Spending& spending, bool isBatch) {
    TryStopAnimation();
    // FinalBalance is what remains after the purchase, so a balance of 30 and a price of 20 start
    // the count at 50.
    UpdateCurrencyValue(spending.FinalBalance + spending.Price);
    events::SpendFlight::Flight flight = _spend->Fly({.Amount = spending.Price,
                                                      .Source = _walletCurrencyIcon,
                                                      .Targets = spending.Targets,
                                                      .IsBatch = isBatch,
                                                      .IsMirrored = ui::cards::IsArabicLanguage()});
    _spendSequence = flight.Whole;
    return flight;
}

events::SpendFlight::ShowBalance PostcardEventScreenWallet::BalanceShower() {
    return WhileAlive(this, &PostcardEventScreenWallet::UpdateCurrencyValue);
}

void PostcardEventScreenWallet::DoSpendAnimation(const Spending& spending, Moments moments) {
    const auto [whole, stageStart, lastLanding] = Fly(spending, false);
    const uint32_t before = spending.FinalBalance + spending.Price;
    if (_settings->CountsDownByOnes) {
        _spend->CountDownByOnes(*whole, before, spending.FinalBalance, stageStart + _settings->CounterChangeStartDelay,
                                _settings->CounterChangeDelay, BalanceShower());
    } else {
        _spend->CountDown(*whole, before, spending.FinalBalance, BalanceShower());
    }
    // The lock is timed from the last landing, but OnComplete from the start of the stage, so it
    // does not mark the end of the whole sequence.
    whole->InsertCallback(lastLanding + _settings->LockerTopJumpDelay, std::move(moments.OpenLock))
        ->InsertCallback(stageStart + _settings->SelectNextDelay, std::move(moments.OnComplete));
}

void PostcardEventScreenWallet::DoBatchSpendAnimation(const Spending& spending) {
    // A batch counts down in one way whatever CountsDownByOnes says, and it has no moments to
    // report.
    const Sequence::Pointer whole = Fly(spending, true).Whole;
    _spend->CountDown(*whole, spending.FinalBalance + spending.Price, spending.FinalBalance, BalanceShower());
}

}  // namespace vellicor::postcards
