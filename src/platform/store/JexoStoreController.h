#pragma once

#include "core/di/EInitializeBase.h"
#include "platform/store/ITalvenorStore.h"
#include "platform/store/ProductsHandler.h"

namespace vellicor::platform {

// The store facade: it owns the catalogue and asks the store only for what is missing, and only online.
class JexoStoreController : public EInitializeBase {
public:
    static constexpr const char* Tag = "[store]";

    JexoStoreController(std::shared_ptr<ITalvenorStore> store, std::shared_ptr<StoreConfigData> configData,
                        std::shared_ptr<JexoStoreInitParams> initParams);

    Event<> JexoStoreInitialized;
    Event<bool, const JexoStoreErrorMessage&> LoadProductsResult;
    Event<const std::shared_ptr<ProductInfo>&> PurchaseStarted;
    Event<const IapResultList&> PurchaseComplete;
    Event<const IapResultList&> TransactionsUpdated;
    Event<const JexoStoreErrorMessage&> PurchaseFailed;

    bool IsAllProductsLoaded() const { return _productsHandler->IsAllProductsLoaded(); }
    const StoreConfigData& ConfigData() const { return *_configData; }
    bool IsInternetAvailable() const;

    void AddProducts(ProductList products);
    bool LoadProducts();  // whether a load has started
    void BuyProduct(const std::shared_ptr<ProductInfo>& product);

    std::shared_ptr<ProductInfo> GetIProductInfoById(std::string_view id) const;
    std::shared_ptr<ProductInfo> GetProductInfoByStoreId(const std::string& storeId) const;
    ProductList GetProductInfoByType(std::string_view gameProductType) const;
    ProductList GetProductByStoreType(StoreProductType type) const;

    void ConsumeProduct(const std::string& productId) { _store->ConsumeProduct(productId); }
    void UpdateTransactions() { _store->UpdateTransactions(); }
    std::string FormatFloatPrice(const std::string& id, float price) { return _store->FormatFloatPrice(id, price); }
    std::string FormatMicrosPrice(const std::string& id, int64_t price) { return _store->FormatMicrosPrice(id, price); }
    DateTime GetServerTimestamp() { return _store->GetServerTimestamp(); }
    bool RestartDeferredPayments() { return _store->RestartDeferredPayments(); }
    void CancelDeferredPayments() { _store->CancelDeferredPayments(); }

protected:
    void OnInitialize() override;

private:
    void OnJexoStoreInitialized();
    void OnLoadProductsResult(bool success, const JexoStoreErrorMessage& error) { LoadProductsResult(success, error); }
    void OnPurchaseComplete(const IapResultList& purchases) { PurchaseComplete(purchases); }
    void OnPurchaseFailed(const JexoStoreErrorMessage& error) { PurchaseFailed(error); }
    void OnTransactionsUpdated(const IapResultList& purchases) { TransactionsUpdated(purchases); }

    std::shared_ptr<StoreConfigData> _configData;
    std::shared_ptr<ITalvenorStore> _store;
    std::shared_ptr<JexoStoreInitParams> _initParams;
    std::shared_ptr<ProductsHandler> _productsHandler;
};

}  // namespace vellicor::platform
