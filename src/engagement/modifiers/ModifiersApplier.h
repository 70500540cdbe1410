#pragma once

#include "engagement/modifiers/ModifierController.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::engagement {

struct ModifiersApplier {
    struct ModifierApplyResult {
        uint32_t StartAmount = 0, ResultAmount = 0;
        std::vector<ui::cards::JexoWalletModifierData> ModifierDataList;  // what each modifier has added
    };

    // Applies the modifiers in their order, so a multiplier also multiplies the bonuses before it. The amount stops at
    // the largest number, and a modifier that lowers it counts as adding 0.
    static ModifierApplyResult ApplyModifiers(uint32_t amount, const std::vector<ModifierData>& modifiers);
};

}  // namespace vellicor::engagement
