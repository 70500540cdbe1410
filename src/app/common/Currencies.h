#pragma once

#include <string>
#include <string_view>

namespace vellicor::app {

// What a price is paid with, and what a purchase gives.
enum class PurchaseItemCurrencyId { InApp = 0, Coin = 1, Hint = 2, Skipit = 3, FocusPass = 4, Free = 5, Rewarded = 6 };

// Where a credit comes from.
enum class PurchaseSource {
    InApp = 0,
    StarterPack = 1,
    Bundle = 2,
    ForCoins = 3,
    Rewarded = 4,
    Skipit = 5,
    FreeOffer = 6,
    GameFinish = 7,
    Other = 8
};

// The screen on which a purchase is made.
enum class PurchasePlacement {
    MainStore = 0,
    HintStore = 1,
    StarterPack = 2,
    FocusPassStore = 3,
    SkipitStore = 4,
    GameFinish = 6,
    Other = 7
};

struct PurchaseItemCurrencyIdExtensions {
    static std::string ToAnalyticsName(PurchaseItemCurrencyId id);
};

struct PurchaseSourceExtensions {
    static std::string ToAnalyticsName(PurchaseSource source);  // empty for Other
    static bool IsIapEconomySource(std::string_view name);
};

}  // namespace vellicor::app
