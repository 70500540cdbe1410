/*
 * Applies modifiers to an amount one after another and records what each of them added.
 */
#include "engagement/modifiers/ModifiersApplier.h"

#include <algorithm>

namespace vellicor::engagement {

namespace {

uint32_t ModifiedAmount(uint32_t amount, const ModifierData& modifier) {
    // The 64-bit type holds even the largest product of two 32-bit values, so the cap below sees
    // the true result and not a wrapped one.
    uint64_t result = amount;
    if (modifier.Type == ModifierType::Addition) result += modifier.Value;
    if (modifier.Type == ModifierType::Multiplication) result *= modifier.Value;
    return static_cast<uint32_t>(std::min<uint64_t>(result, UINT32_MAX));
}

}  // namespace

ModifiersApplier::ModifierApplyResult ModifiersApplier::ApplyModifiers(uint32_t amount,
                                                                       const std::vector<ModifierData>& modifiers) {
    ModifierApplyResult result{.StartAmount = amount, .ResultAmount = amount};
    for (const ModifierData& modifier : modifiers) {
        const uint32_t before = result.ResultAmount;
        result.ResultAmount = ModifiedAmount(before, modifier);
        // For 100, doubling and then adding 50 gives 200 and 250, recorded as 100 and 50. A
        // multiplier of 0 lowers the amount; taking the larger value first records 0, where a
        // plain unsigned subtraction would wrap.
        result.ModifierDataList.push_back({modifier.Id, std::max(result.ResultAmount, before) - before});
    }
    return result;
}

}  // namespace vellicor::engagement
