/*
 * Translates currencies and purchase sources into their analytics names by table lookup, and
 * checks whether a text is one of the source names.
 */
#include "app/common/Currencies.h"

#include <algorithm>
#include <array>

namespace vellicor::app {

namespace {

// Both tables are indexed by the enumeration's value.
constexpr std::array CurrencyNames = {"in_app", "coin", "hint", "skipit", "focus_pass", "free", "rewarded"};
// The order must follow PurchaseSource. Other has the value 8, one past the last entry, so it
// yields an empty text.
constexpr std::array PurchaseSourceNames = {"inapp",    "starter_pack", "bundle",     "for_coins",
                                            "rewarded", "skipit",       "free_offer", "game_finish"};

std::string AnalyticsNameIn(const auto& names, auto value) {
    // A negative value becomes a huge index here and also fails the range check.
    const auto index = static_cast<size_t>(value);
    return index < names.size() ? names[index] : "";
}

}  // namespace

std::string PurchaseItemCurrencyIdExtensions::ToAnalyticsName(PurchaseItemCurrencyId id) {
    return AnalyticsNameIn(CurrencyNames, id);
}

std::string PurchaseSourceExtensions::ToAnalyticsName(PurchaseSource source) {
    return AnalyticsNameIn(PurchaseSourceNames, source);
}

// Matches whole names exactly, so "in_app", which is the currency's spelling, is not found.
bool PurchaseSourceExtensions::IsIapEconomySource(std::string_view name) {
    return std::ranges::find(PurchaseSourceNames, name) != PurchaseSourceNames.end();
}

}  // namespace vellicor::app
