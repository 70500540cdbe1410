#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::ui::cards {

// Returns a template's record for a size class. A template without one makes do with its first.
template <class Settings>
const Settings& LayoutFor(const std::vector<Settings>& records, JexoWalletLayoutType type) {
    auto found = std::ranges::find(records, type, &Settings::LayoutType);
    return found != records.end() ? *found : records.at(0);
}

// Amounts stop at the largest number instead of wrapping round.
inline int ClampAmount(double amount) {
    return static_cast<int>(
        std::clamp<double>(amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

}  // namespace vellicor::ui::cards
