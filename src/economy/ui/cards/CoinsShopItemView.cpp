/*
 * Shows a coin pack with either the one button that fits its price type or a countdown. The
 * optional end date is the state that decides between them: ShowCooldownTimer sets it,
 * UpdateButton respects it and Tick clears it. Tick has to be called repeatedly for a countdown to
 * end, and it then leaves the next step to the callback given to Initialize.
 */
#include "economy/ui/cards/CoinsShopItemView.h"

#include "core/time/ETime.h"
#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

void CoinsShopItemView::Initialize(const PurchaseItemCoins& data, Action onCooldownComplete) {
    _onCooldownComplete = std::move(onCooldownComplete);
    ShowBadge(*_mostPopularBadge, *_badgeLabel, data.IsMostPopular,
              InSmallPrint(LabelText(data.MostPopularBadgeLocKey)));
    ShowBadge(*_moreLabelObject, *_moreLabelText, data.MoreLabelCount > 0,
              LabelText("iap_more_flat", data.MoreLabelCount));
    _valueLabel->SetText(GroupedNumber(data.Content.AmountOf(PurchaseItemCurrencyId::Coin)));
    Economy().Controller()->GraphicProvider()->GetCoinsIconPrefab(data.MainIconId)->Instantiate(_iconContainer.Get());

    _timerContainer->SetActive(false);
    UpdateButton(data);
    // An end date that has already passed starts no countdown, so the button chosen just above
    // stays.
    if (data.CooldownEndDate && *data.CooldownEndDate > ETime::Now()) ShowCooldownTimer(*data.CooldownEndDate);
}

void CoinsShopItemView::UpdateButton(const PurchaseItemCoins& data) {
    if (_cooldownEndDate) return;
    ShopItemView::Initialize(data);
    ShowButton(data.PriceType, data.Price);
}

void CoinsShopItemView::ShowButton(std::optional<PurchaseItemCurrencyId> priceType, int price) {
    using enum PurchaseItemCurrencyId;
    _freeButton->SetActive(priceType == Free);
    _rewardedButton->SetActive(priceType == Rewarded);
    _iapButton->SetActive(priceType == InApp);
    _skipitButton->SetActive(priceType == Skipit);
    if (priceType == InApp) InitializePriceButton();
    if (priceType == Skipit) _skipitButtonPriceText->SetText(GroupedNumber(price));
}

void CoinsShopItemView::ShowCooldownTimer(DateTime endDate) {
    _cooldownEndDate = endDate;
    // An empty price type equals none of the four values, so this hides all the buttons.
    ShowButton({});
    _timerContainer->SetActive(true);
    _timer->StartTimer(endDate, ui::CountdownEnd::Zeros);
}

void CoinsShopItemView::Tick() {
    if (!_cooldownEndDate || ETime::Now() < *_cooldownEndDate) return;
    // The date is cleared before the callback runs, since UpdateButton does nothing while it is
    // set.
    _cooldownEndDate.reset();
    _timer->StopTimer(true);
    _timerContainer->SetActive(false);
    Call(_onCooldownComplete);
}

}  // namespace vellicor::economy
