#include "app/store/StoreController.h"

#include "core/di/ContextBase.h"
#include "core/utils/ApplicationUtils.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::app {

struct StoreDataContainer {
    bool IsAdsEnabled = true;

    static void Describe(auto& fields) {
        fields.template Class<StoreDataContainer>(ClassId(1), ContainerId(1));
        fields("IsAdsEnabled", &StoreDataContainer::IsAdsEnabled, At(0));
    }
};

class StoreController::DataWrapper : public storage::LazyDataWrapper<StoreDataContainer> {};

StoreController::StoreController(storage::LocalStorage& storage)
    : _wrapper(storage.CreateDataWrapper<DataWrapper>(ApplicationUtils::SaveDirectory(), "store_data")) {}

bool StoreController::IsAdsEnabled() const {
    return _wrapper->Data()->IsAdsEnabled;
}

void StoreController::SetIsAdsEnabled(bool isEnabled) {
    if (std::exchange(_wrapper->Data()->IsAdsEnabled, isEnabled) == isEnabled) return;
    _wrapper->Write();
    OnAdsStateUpdate(isEnabled);
}

void StoreController::OnPurchaseComplete(const std::shared_ptr<platform::ProductInfo>& product, int) {
    if (product->GameProductType == NoAdsProductType) SetIsAdsEnabled(false);
}

void StoreController::OnPurchaseUpdated(const platform::IIapResultItem& purchase) {
    if (purchase.PurchaseState() != platform::PurchaseState::Purchased) return;
    if (auto product = GetProductInfoByStoreId(purchase.StoreProductId())) OnPurchaseComplete(product, 1);
}

void InstallStore(ContextBase& context) {
    auto store = std::make_shared<StoreController>(*context.GetInstance<storage::LocalStorage>());
    context.BindWithImplementation<platform::JexoStoreProjectController>(store);
}

}  // namespace vellicor::app
