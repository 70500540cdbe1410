#pragma once

#include "economy/ui/cards/ShopItemView.h"
#include "ui/controls/Countdown.h"

namespace vellicor::economy {

// The card of a coin pack. It has a button for each way to pay, and shows a countdown instead while the pack cools down.
class CoinsShopItemView : public ShopItemView {
public:
    static void Describe(auto& fields) {
        using Self = CoinsShopItemView;
        fields.template Class<Self, ShopItemView>();
        fields("mostPopularBadge", &Self::_mostPopularBadge);
        fields("badgeLabel", &Self::_badgeLabel);
        fields("valueLabel", &Self::_valueLabel);
        fields("moreLabelObject", &Self::_moreLabelObject);
        fields("moreLabelText", &Self::_moreLabelText);
        fields("iconContainer", &Self::_iconContainer);
        fields("freeButton", &Self::_freeButton);
        fields("rewardedButton", &Self::_rewardedButton);
        fields("iapButton", &Self::_iapButton);
        fields("skipitButton", &Self::_skipitButton);
        fields("skipitButtonPriceText", &Self::_skipitButtonPriceText);
        fields("timerContainer", &Self::_timerContainer);
        fields("timer", &Self::_timer);
    }

    void Initialize(const PurchaseItemCoins& data, Action onCooldownComplete);
    void ShowCooldownTimer(DateTime endDate);
    void UpdateButton(const PurchaseItemCoins& data);  // does nothing during a countdown
    void Tick();                                       // ends a countdown that is over

private:
    void ShowButton(std::optional<PurchaseItemCurrencyId> priceType, int price = 0);

    Ref<Node> _mostPopularBadge, _moreLabelObject, _iconContainer;
    Ref<Text> _badgeLabel, _valueLabel, _moreLabelText;
    Ref<Node> _freeButton, _rewardedButton, _iapButton, _skipitButton;
    Ref<Text> _skipitButtonPriceText;
    Ref<Node> _timerContainer;
    Ref<ui::Countdown> _timer;

    Action _onCooldownComplete;
    std::optional<DateTime> _cooldownEndDate;
};

}  // namespace vellicor::economy
