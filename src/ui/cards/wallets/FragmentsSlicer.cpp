/*
 * Splits a count-up into evenly spread whole amounts.
 */
#include "ui/cards/wallets/FragmentsSlicer.h"

#include <algorithm>
#include <cstdint>

namespace vellicor::ui::cards {

std::vector<int> FragmentsSlicer::GetFragments(int startValue, int endValue, int limit) {
    int64_t growth = int64_t{endValue} - startValue;
    int64_t steps = std::min<int64_t>(growth, limit);
    std::vector<int> fragments;
    for (int64_t step = 1; step <= steps; ++step) {
        // Multiplying before dividing makes the last step exact: 10 to 20 in 3 steps gives 13, 16,
        // 20.
        fragments.push_back(static_cast<int>(startValue + growth * step / steps));
    }
    return fragments;
}

}  // namespace vellicor::ui::cards
