#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Event.h"
#include "engine/Namespaces.h"

namespace vellicor::worldmap {

// The game's store, as far as the ticket packs need it.
class IWorldMapPurchasesAdapter {
public:
    using InternetWait = uint64_t;

    virtual ~IWorldMapPurchasesAdapter() = default;

    Event<> ProductsLoaded;
    virtual bool IsProductsLoaded() const = 0;
    virtual void LoadProducts() = 0;
    virtual std::string GetPrice(const std::string& productId) = 0;  // empty while it is unknown

    // Runs the action now or when the device is online again.
    virtual InternetWait DoWithInternetAvailable(Action onAvailable) = 0;
    virtual void CancelWaitInternet(InternetWait wait) = 0;

    // Calls back once, when the purchase has ended. That only tells the window: whenever a payment arrives, the game
    // hands it to WorldMapController::TryApplyRestoredPurchase.
    virtual void Purchase(const std::string& productId, std::function<void(bool isPurchased)> onResult) = 0;
    virtual void ForgetPurchase() = 0;  // drops the callback, so that another purchase can begin
};

}  // namespace vellicor::worldmap
