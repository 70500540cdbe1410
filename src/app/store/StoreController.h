#pragma once

#include "app/store/InAppRestoreController.h"
#include "platform/store/JexoStoreProjectController.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

// The game's store. It keeps whether the player has adverts, and switches them off when that is bought, also on
// another device. Every paid consumable goes to the restore controller, which hands it to the feature that sells it; that
// happens before PurchaseComplete is raised.
class StoreController : public platform::JexoStoreProjectController {
public:
    static constexpr const char* NoAdsProductType = "noads";

    explicit StoreController(storage::LocalStorage& storage);

    bool IsAdsEnabled() const;
    void SetIsAdsEnabled(bool isEnabled);
    Event<bool> OnAdsStateUpdate;  // raised with the new value

    const std::shared_ptr<InAppRestoreController>& RestoreController() const { return _restoreController; }

protected:
    void OnPurchaseComplete(const platform::IapResultList& purchases) override;
    void OnPurchaseComplete(const std::shared_ptr<platform::ProductInfo>& product, int quantity) override;
    void OnPurchaseUpdated(const platform::IIapResultItem& purchase) override;

private:
    class DataWrapper;

    void KeepIfConsumable(const platform::IIapResultItem& purchase);

    std::shared_ptr<DataWrapper> _wrapper;
    std::shared_ptr<InAppRestoreController> _restoreController;
};

void InstallStore(core::ContextBase& context);

}  // namespace vellicor::app
