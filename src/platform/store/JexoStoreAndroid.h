/*
 * Joins three helpers behind the store interface: the shared products handler, the record of
 * delivered consumables and the queue that consumes them. Calls go out to the native module, and
 * its answers arrive at OnNativeMessage, which passes them to the private handlers or the queue.
 * Init must come before any purchase message, because it creates the record.
 */
#pragma once

#include "platform/store/ConsumedProducts.h"
#include "platform/store/ConsumptionQueue.h"
#include "platform/store/ITalvenorStore.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// The Android store by the native store module. A delivered consumable is recorded at once and consumed in the store
// when that next reports the current purchases.
class JexoStoreAndroid : public Object, public ITalvenorStore, public IJexoMessageListener {
public:
    static constexpr const char* Tag = "[store]";

    bool IsInitialized() const override { return _isInitialized; }
    void Init(const JexoStoreInitParams& initParams, std::shared_ptr<ProductsHandler> products) override;
    void AddProducts(const ProductList& products) override;
    std::string FormatFloatPrice(const std::string& localId, float price) override;
    std::string FormatMicrosPrice(const std::string& localId, int64_t microsPrice) override;
    bool LoadProducts(const JexoStoreProductsRequestData& request) override;
    void BuyProduct(const ProductInfo& product, const std::string& offerToken) override;
    // Sends nothing: TransactionsUpdated is raised only when the native module reports the current
    // purchases.
    void UpdateTransactions() override {}
    DateTime GetServerTimestamp() override { return DateTime::UtcNow(); }
    // Returns at once; the queue sends the request when its turn comes and repeats it after a
    // failure.
    void ConsumeProduct(const std::string& productId) override { _consumption->Add(productId); }
    bool RestartDeferredPayments() override { return false; }
    void CancelDeferredPayments() override {}

    void OnNativeMessage(const std::string& message, const std::string& data) override;

private:
    void OnProductDetails(StoreDataAndroid details);
    void OnPurchaseFinished(const TransactionResultAndroid& result);
    void OnCurrentPurchases(const TransactionResultAndroid& result);
    std::vector<std::shared_ptr<IapResultItemAndroid>> DeliveredConsumables(
        const TransactionResultAndroid& result) const;

    std::shared_ptr<ProductsHandler> _products;
    // Shared because a waiting retry holds the queue too.
    std::shared_ptr<ConsumptionQueue> _consumption = std::make_shared<ConsumptionQueue>();
    // Null until Init, which has the products handler that the record needs.
    std::unique_ptr<ConsumedProducts> _consumed;
    bool _isInitialized = false;
};

}  // namespace vellicor::platform
