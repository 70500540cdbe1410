#pragma once

#include <memory>

#include "engine/Object.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::game {

// What the economy changes about the hint button.
class IIapEconomyHintDecorator {
public:
    virtual ~IIapEconomyHintDecorator() = default;
    virtual std::shared_ptr<Template> GetLampIconTemplate() = 0;  // may be null
};

// What the game screen and the win screen ask of the economy. On its own it is off.
class IIapEconomyWrapper : public Object {
public:
    virtual IIapEconomyHintDecorator* HintDecorator() { return nullptr; }

    // ---- For the win screen's wallets card ----
    virtual ui::cards::JexoWalletWidgetRewardedMode GetWalletsAnimationStyle() { return {}; }
    virtual ui::cards::JexoWalletsWidgetAnimationSettings GetWalletsAnimationSettings() { return {}; }
    virtual bool IsWinScreenRewardedDisabled() { return false; }
    // Returns null if the player can't pay for the boost of so many wallets in place of watching an ad.
    virtual std::shared_ptr<ui::cards::IJexoWalletsWidgetSkipIt> GetWalletsWidgetSkipIt(int walletsCount) {
        return nullptr;
    }
};

}  // namespace vellicor::game
