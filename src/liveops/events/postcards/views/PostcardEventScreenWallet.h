#pragma once

#include <optional>

#include "engine/drawing/Canvas.h"
#include "liveops/events/kit/ui/IncomeStack.h"
#include "liveops/events/kit/ui/SpendFlight.h"
#include "liveops/events/postcards/views/PostcardWalletAnimationSettings.h"
#include "ui/controls/TextPill.h"

namespace vellicor::postcards {

// The player's keys on the event screen. It only shows what has happened to the balance already: keys that a video has
// paid fly in, and spent ones fly to the cells that they have opened.
class PostcardEventScreenWallet : public ui::TextPill {
public:
    static void Describe(auto& fields) {
        using Self = PostcardEventScreenWallet;
        fields.template Class<Self, ui::TextPill>();
        fields("icon", &Self::_walletCurrencyIcon);
        fields("spend", &Self::_spend);
        fields("income", &Self::_income);
        fields("bigKey", &Self::_currencyAnimationImage);
        fields("bigKeyShadow", &Self::_currencyAnimationImageShadow);
        fields("layers", &Self::_animationCanvases);
    }

    struct Spending {
        uint32_t Price = 0, FinalBalance = 0;
        std::vector<Ref<Node>> Targets;
    };
    struct Moments {
        Action OpenLock;    // the keys have arrived
        Action OnComplete;  // the next level may be selected
    };

    void Init(int sortingOrder, AnimationSettings settings);
    void SetState(bool active, uint32_t value);
    float FlyDuration() const { return _spend->FlyDuration; }

    void LaunchAnimationLogic(uint32_t startValue, uint32_t value, uint32_t endValue, Action onCoin);
    void DoSpendAnimation(const Spending& spending, Moments moments);
    void DoBatchSpendAnimation(const Spending& spending);
    // Ends all flights without their callbacks. The caller then sets the balance.
    void TryStopAnimation();

private:
    events::SpendFlight::Flight Fly(const Spending& spending, bool isBatch);
    events::SpendFlight::ShowBalance BalanceShower();
    void UpdateCurrencyValue(uint32_t value);

    Ref<Image> _walletCurrencyIcon;
    Ref<events::SpendFlight> _spend;
    Ref<events::IncomeStack> _income;
    Ref<Image> _currencyAnimationImage, _currencyAnimationImageShadow;
    std::vector<Ref<Canvas>> _animationCanvases;

    AnimationSettings _settings;
    Sequence::Pointer _getRewardAnimationSequence, _spendSequence;
    std::optional<uint32_t> _currentValue;
};

}  // namespace vellicor::postcards
