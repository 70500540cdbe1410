#pragma once

#include "platform/store/JexoStoreProjectController.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::storage {
class LocalStorage;
}

namespace vellicor::app {

// The game's store. It keeps whether the player has adverts, and switches them off when that is bought, also on
// another device. Hints, coins and tickets are delivered by the feature that sells them, on PurchaseComplete.
class StoreController : public platform::JexoStoreProjectController {
public:
    static constexpr const char* NoAdsProductType = "noads";

    explicit StoreController(storage::LocalStorage& storage);

    bool IsAdsEnabled() const;
    void SetIsAdsEnabled(bool isEnabled);
    Event<bool> OnAdsStateUpdate;  // raised with the new value

protected:
    using JexoStoreProjectController::OnPurchaseComplete;
    void OnPurchaseComplete(const std::shared_ptr<platform::ProductInfo>& product, int quantity) override;
    void OnPurchaseUpdated(const platform::IIapResultItem& purchase) override;

private:
    class DataWrapper;
    std::shared_ptr<DataWrapper> _wrapper;
};

void InstallStore(core::ContextBase& context);

}  // namespace vellicor::app
