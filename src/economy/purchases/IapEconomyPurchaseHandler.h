#pragma once

#include "app/store/InAppRestoreController.h"
#include "economy/purchases/PurchaseTask.h"
#include "platform/store/JexoStoreErrorMessage.h"
#include "platform/store/ProductInfo.h"

namespace vellicor::app {
class AdsVellicorManager;
class StoreController;
}  // namespace vellicor::app

namespace vellicor::economy {

class IapEconomyController;
class PurchaseItemConstructor;

// Pays for items and has them credited, one purchase at a time. Real money arrives through TryRestore, so a payment is
// also delivered when its purchase has long ended or was begun in another run. A store that never answers therefore
// holds up no other purchase once the player has closed the window that waits for it.
class IapEconomyPurchaseHandler : public Object, public app::IInAppRestoreHandler {
public:
    IapEconomyPurchaseHandler(Ref<app::StoreController> storeController, Ref<IapEconomyController> controller,
                              Ref<app::AdsVellicorManager> adsManager, Ref<PurchaseItemConstructor> itemConstructor);

    // The task has ended already for a price from the wallet, a free item, and a purchase that can't begin.
    PurchaseTask::Pointer ProcessPurchase(PurchaseItem::Pointer item, PurchasePlacement placement);

    bool TryRestore(const app::PaidPurchase& purchase) override;

private:
    struct Purchase {
        PurchaseItem::Pointer Item;
        PurchasePlacement Placement;
        PurchaseTask::Pointer Task;
        bool IsRewardApplied = false;
        std::vector<std::string> Unanswered;  // the products of purchases that it has replaced
        bool MayHaveFailed = false;
    };

    void ProcessVirtualPurchase();
    void PurchaseForFree();
    void PurchaseForReward();
    void PurchaseForInApp();

    bool IsWaitingForStore() const;
    bool IsWaitingForProduct(const std::string& productId) const;
    void OnStorePurchaseBegan(const std::shared_ptr<platform::ProductInfo>& product);
    void OnStorePurchaseComplete(const platform::ProductList& products);
    void OnStorePurchaseFailed(const platform::JexoStoreErrorMessage& error);
    void DeliverAwaitedProduct(const std::string& orderId);
    void SendInAppResult(bool isSuccess) const;

    void Finish(std::optional<IapEconomyPurchaseErrorMessage> error = {});
    void Fail(std::string message) { Finish(IapEconomyPurchaseErrorMessage{std::move(message)}); }

    Ref<app::StoreController> _storeController;
    Ref<IapEconomyController> _controller;
    Ref<app::AdsVellicorManager> _adsManager;
    Ref<PurchaseItemConstructor> _itemConstructor;
    std::shared_ptr<Purchase> _purchase;  // null while idle
};

}  // namespace vellicor::economy
