/*
 * Reacts to store results on top of JexoStoreProjectController: it saves whether adverts are on
 * and passes paid consumables to the restore controller. Results arrive as a list of purchases or
 * one by one as updates, and both ways go through KeepIfConsumable first. A product of the
 * no-adverts type ends in SetIsAdsEnabled, which writes the flag and then raises OnAdsStateUpdate.
 */
#include "app/store/StoreController.h"

#include <algorithm>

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
    : _wrapper(storage.CreateDataWrapper<DataWrapper>(ApplicationUtils::SaveDirectory(), "store_data")),
      _restoreController(std::make_shared<InAppRestoreController>(storage)) {}

bool StoreController::IsAdsEnabled() const {
    return _wrapper->Data()->IsAdsEnabled;
}

void StoreController::SetIsAdsEnabled(bool isEnabled) {
    // Setting the value it already has neither writes nor raises the event, so a repeated
    // no-adverts purchase changes nothing.
    if (std::exchange(_wrapper->Data()->IsAdsEnabled, isEnabled) == isEnabled) return;
    _wrapper->Write();
    OnAdsStateUpdate(isEnabled);
}

void StoreController::OnPurchaseComplete(const platform::IapResultList& purchases) {
    for (const auto& purchase : purchases) KeepIfConsumable(*purchase);
    JexoStoreProjectController::OnPurchaseComplete(purchases);
}

void StoreController::OnPurchaseComplete(const std::shared_ptr<platform::ProductInfo>& product, int) {
    if (product->GameProductType == NoAdsProductType) SetIsAdsEnabled(false);
}

void StoreController::OnPurchaseUpdated(const platform::IIapResultItem& purchase) {
    if (purchase.PurchaseState() != platform::PurchaseState::Purchased) return;
    KeepIfConsumable(purchase);
    if (auto product = GetProductInfoByStoreId(purchase.StoreProductId())) OnPurchaseComplete(product, 1);
}

void StoreController::KeepIfConsumable(const platform::IIapResultItem& purchase) {
    constexpr int MostUnits = 100;
    const auto product = GetProductInfoByStoreId(purchase.StoreProductId());
    if (!product || product->StoreProductType != platform::StoreProductType::Consumable) return;
    if (purchase.PurchaseState() != platform::PurchaseState::Purchased) return;
    // A purchase with a voucher has a token but no order id.
    const std::string order = purchase.OrderId().empty() ? purchase.PurchaseToken() : purchase.OrderId();
    // A quantity of 0 counts as 1 unit, and one of 250 as 100.
    for (int unit = 1; unit <= std::clamp(purchase.Quantity(), 1, MostUnits); ++unit) {
        // The restore controller ignores a known order, so units need ids of their own: order A
        // with quantity 3 gives A, A#2 and A#3. The first keeps the plain id. An empty id stays
        // empty for each unit, since the controller doesn't take those for repeats.
        const bool needsNumber = unit > 1 && !order.empty();
        _restoreController->KeepUnfinished(
            {product->ProductId, needsNumber ? order + "#" + std::to_string(unit) : order});
    }
}

void InstallStore(ContextBase& context) {
    auto store = std::make_shared<StoreController>(*context.GetInstance<storage::LocalStorage>());
    context.BindWithImplementation<platform::JexoStoreProjectController>(store);
    context.Bind<InAppRestoreController>(store->RestoreController());
}

}  // namespace vellicor::app
