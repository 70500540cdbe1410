#pragma once

#include <string>

#include "app/common/Currencies.h"
#include "app/common/EDebugUtils.h"

namespace vellicor::economy {

using app::GameHandledReason;
using app::PurchaseItemCurrencyId;
using app::PurchasePlacement;
using app::PurchaseSource;

// Returns false for the values that only say how a price is paid.
constexpr bool IsWalletCurrency(PurchaseItemCurrencyId id) {
    return id >= PurchaseItemCurrencyId::Coin && id <= PurchaseItemCurrencyId::FocusPass;
}

struct PurchaseItemCurrencyValue {
    PurchaseItemCurrencyId Id = PurchaseItemCurrencyId::Coin;
    int Value = 0;
    bool operator==(const PurchaseItemCurrencyValue&) const = default;
};

// Reports something that the store front's configuration lacks or has wrong.
inline void ReportStoreFrontFault(const std::string& message,
                                  GameHandledReason reason = GameHandledReason::invalid_value) {
    app::EDebugUtils::LogToLocalAndAnalytics("store_front", "store_front_config", message, reason);
}

// Reports a fault in the economy's own content.
inline void ReportEconomyFault(const std::string& object, const std::string& message,
                               GameHandledReason reason = GameHandledReason::invalid_value) {
    app::EDebugUtils::LogToLocalAndAnalytics("iap_economy", object, message, reason);
}

// Writes a flag as the reports spell it.
constexpr const char* TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

}  // namespace vellicor::economy
