#pragma once

#include <string>

#include "app/common/Currencies.h"
#include "engine/Event.h"
#include "engine/Object.h"

namespace vellicor::game {

// The changes of the economy's wallet. Without an economy there are no changes.
class ICurrencyEvents : public Object {
public:
    virtual bool IsEnabled() { return false; }

    // Currency, amount, new count, source, placement, bundle name and reason.
    Event<app::PurchaseItemCurrencyId, int, int, app::PurchaseSource, app::PurchasePlacement, const std::string&,
          const std::string&>
        CurrencyAdded;
    // Currency, amount, new count, and what it was spent on.
    Event<app::PurchaseItemCurrencyId, int, int, const std::string&> CurrencyRemoved;
};

}  // namespace vellicor::game
