#pragma once

#include "ui/cards/wallets/JexoWalletChipsBehaviour.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::ui::cards {

// What the wallets card opens the collect screen with. The wallets and the chips are the card's own lists: they shrink
// when a wallet is removed while the screen is open.
struct JexoWalletsCollectScreenData {
    std::shared_ptr<JexoWalletsWidgetData> Data;
    Ref<Rectangle> WidgetRect;
    std::shared_ptr<const WalletChips> ChipsList;
    Action UpdateRowsLayout;     // places the card's chips again
    Action OnAnimationComplete;  // runs once, however the screen ends

    // Returns null when the chip is gone.
    JexoWalletChipsBehaviour* ChipOf(const JexoWalletData& wallet) const {
        auto found =
            std::ranges::find_if(*ChipsList, [&](const auto& chip) { return chip && chip->Data.get() == &wallet; });
        return found == ChipsList->end() ? nullptr : found->Get();
    }
};

}  // namespace vellicor::ui::cards
