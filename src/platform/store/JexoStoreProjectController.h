#pragma once

#include "platform/store/JexoStoreController.h"

namespace vellicor::platform {

// Base of the game's store controller: it loads the product details, answers prices and runs purchases. A purchase
// whose product has no details yet waits for them. The game delivers what was bought in OnPurchaseComplete.
class JexoStoreProjectControllerBase : public EInitializeBase {
public:
    Event<const std::shared_ptr<ProductInfo>&> PurchaseBegan;
    Event<const ProductList&> PurchaseComplete;
    Event<const JexoStoreErrorMessage&> PurchaseFailed;
    Event<const IapResultList&> TransactionsUpdated;
    Event<> ProductsLoaded;

    JexoStoreController& JexoStore() const;  // throws before initialisation
    bool IsProductsLoaded() const { return JexoStore().IsAllProductsLoaded(); }
    void LoadProducts();

    virtual std::shared_ptr<ProductInfo> GetProductInfo(std::string_view id) const;
    virtual std::shared_ptr<ProductInfo> GetProductInfoByStoreId(const std::string& storeId) const;
    void ConsumeProduct(const std::string& id) { JexoStore().ConsumeProduct(id); }
    void AddProducts(const ProductList& products) { JexoStore().AddProducts(products); }

    // Empty as long as the price isn't known.
    std::string GetPrice(std::string_view id, bool shouldLoadProducts);
    std::string GetPrice(const std::shared_ptr<ProductInfo>& product, bool shouldLoadProducts);

    // Returns true if the purchase is under way, whose end comes by the events. One that can't begin is forgotten.
    bool BuyProduct(std::string_view id);
    bool BuyProduct(const std::shared_ptr<ProductInfo>& product);

protected:
    void OnInitialize() override;
    // Delivers a bought product.
    virtual void OnPurchaseComplete(const std::shared_ptr<ProductInfo>& product, int quantity) = 0;
    // Handles a purchase that the store reports among the current ones.
    virtual void OnPurchaseUpdated(const IIapResultItem& purchase) = 0;
    virtual bool BuyProduct();  // goes on with the pending purchase
    virtual void OnLoadProductsResult(bool success, const JexoStoreErrorMessage& error);
    virtual void OnPurchaseComplete(const IapResultList& purchases);
    virtual void OnTransactionsUpdated(const IapResultList& purchases);
    virtual void OnPurchaseFailed(const JexoStoreErrorMessage& error) { PurchaseFailed(error); }
    virtual std::shared_ptr<StoreConfigData> LoadConfig();

private:
    void OnJexoStoreInitialized();

    std::shared_ptr<StoreConfigData> _configData;
    std::shared_ptr<JexoStoreController> _jexoStore;
    std::shared_ptr<ProductInfo> _productToBuy;  // pending, until its details are there
    int _loadsForPurchase = 0;                   // that brought no details of it
    bool _isProductLoading = false;
};

class JexoStoreProjectController : public JexoStoreProjectControllerBase {};

}  // namespace vellicor::platform
