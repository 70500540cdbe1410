/*
 * Stands between the game and a store: it owns the products handler, passes requests on when the
 * state allows them and finds products by game id, store id or type. Initialization subscribes to
 * the store's events, fills in the product lists and starts the store, whose own event then marks
 * the controller as initialized. Loading and buying do nothing before that point.
 */
#include "platform/store/JexoStoreController.h"

#include "core/utils/ApplicationUtils.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

JexoStoreController::JexoStoreController(std::shared_ptr<ITalvenorStore> store,
                                         std::shared_ptr<StoreConfigData> configData,
                                         std::shared_ptr<JexoStoreInitParams> initParams)
    : _configData(std::move(configData)), _store(std::move(store)), _initParams(std::move(initParams)) {
    if (!_store) throw std::invalid_argument("store");
    if (!_configData) throw std::invalid_argument("configData");
    if (!_initParams) throw std::invalid_argument("initParams");
    // Built here and not in the initializer list, because it dereferences _configData, which has
    // to pass the check above first.
    _productsHandler = std::make_shared<ProductsHandler>(*_configData);
}

bool JexoStoreController::IsInternetAvailable() const {
    return ApplicationUtils::IsInternetConnection();
}

void JexoStoreController::OnInitialize() {
    WrapperContext::Bind(this);
    // The listeners are added before Init, since a store may raise JexoStoreInitialized during
    // that call, as the Android one does. Added later, they would miss it and the controller would
    // never become initialized.
    _store->JexoStoreInitialized.Add(this, &JexoStoreController::OnJexoStoreInitialized);
    _store->LoadProductsResult.Add(this, &JexoStoreController::OnLoadProductsResult);
    _store->PurchaseComplete.Add(this, &JexoStoreController::OnPurchaseComplete);
    _store->PurchaseFailed.Add(this, &JexoStoreController::OnPurchaseFailed);
    _store->TransactionsUpdated.Add(this, &JexoStoreController::OnTransactionsUpdated);
    // Assigns only the base part: the four lists are replaced, while alerts, logs and sandbox keep
    // the values they were given.
    static_cast<JexoStoreProductsParams&>(*_initParams) = JexoStoreProductsParams(_productsHandler->Products());
    _store->Init(*_initParams, _productsHandler);
}

void JexoStoreController::OnJexoStoreInitialized() {
    // Comes before the event, so that a listener can call LoadProducts or BuyProduct straight
    // away.
    SetInitialized();
    JexoStoreInitialized();
}

void JexoStoreController::AddProducts(ProductList products) {
    _productsHandler->AddProductsAndRemoveDuplicates(products);
    // Checked after duplicates are removed: if nothing new remains, the store isn't called.
    if (!products.empty()) _store->AddProducts(products);
}

bool JexoStoreController::LoadProducts() {
    JexoStoreProductsRequestData request;
    // The checks run from left to right and stop at the first false, so the request is built only
    // when initialized and online. The store is asked last, and false means that no load is under
    // way.
    return IsInitialized() && IsInternetAvailable() && _productsHandler->TryGetProductsRequestData(request) &&
           _store->LoadProducts(request);
}

void JexoStoreController::BuyProduct(const std::shared_ptr<ProductInfo>& product) {
    // An early call ends without any event, so the caller must not wait for PurchaseFailed.
    if (!IsInitialized()) return;
    // Raised before the store is called, so that listeners hear of the start before any result.
    PurchaseStarted(product);
    _store->BuyProduct(*product, "");
}

// Searches by the game's own id, while GetProductInfoByStoreId takes the id used in the store; the
// two are not interchangeable.
std::shared_ptr<ProductInfo> JexoStoreController::GetIProductInfoById(std::string_view id) const {
    return _productsHandler->GetProductByGameId(id);
}
std::shared_ptr<ProductInfo> JexoStoreController::GetProductInfoByStoreId(const std::string& storeId) const {
    return _productsHandler->GetProductByStoreId(storeId);
}
ProductList JexoStoreController::GetProductInfoByType(std::string_view gameProductType) const {
    return _productsHandler->GetProductsByGameType(gameProductType);
}
ProductList JexoStoreController::GetProductByStoreType(StoreProductType type) const {
    return _productsHandler->GetProductsByStoreType(type);
}

}  // namespace vellicor::platform
