#include "platform/store/JexoStoreProjectController.h"

#include "core/di/Exceptions.h"
#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "platform/store/JexoStoreAndroid.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {
constexpr const char* ConfigFile = "Configs/IAPs.json";
constexpr int MostLoadsForPurchase = 3;
}  // namespace

JexoStoreController& JexoStoreProjectControllerBase::JexoStore() const {
    if (!_jexoStore) throw ENotInitializedException(ServiceType::Of<JexoStoreProjectControllerBase>());
    return *_jexoStore;
}

std::shared_ptr<StoreConfigData> JexoStoreProjectControllerBase::LoadConfig() {
    return std::make_shared<StoreConfigData>(FromJson<StoreConfigData>(App().GetAssets().File(ConfigFile)));
}

void JexoStoreProjectControllerBase::OnInitialize() {
    auto initParams = std::make_shared<JexoStoreInitParams>();
    initParams->alerts = true;
    _configData = LoadConfig();
    _jexoStore = std::make_shared<JexoStoreController>(std::make_shared<JexoStoreAndroid>(), _configData, initParams);
    _jexoStore->JexoStoreInitialized.Add(this, &JexoStoreProjectControllerBase::OnJexoStoreInitialized);
    _jexoStore->LoadProductsResult.Add(this, &JexoStoreProjectControllerBase::OnLoadProductsResult);
    _jexoStore->PurchaseComplete.Add(this, static_cast<void (JexoStoreProjectControllerBase::*)(const IapResultList&)>(
                                               &JexoStoreProjectControllerBase::OnPurchaseComplete));
    _jexoStore->PurchaseFailed.Add(this, &JexoStoreProjectControllerBase::OnPurchaseFailed);
    _jexoStore->TransactionsUpdated.Add(this, &JexoStoreProjectControllerBase::OnTransactionsUpdated);
    _jexoStore->Initialize();
    WrapperContext::Bind<JexoStoreProjectControllerBase>(this);
}

void JexoStoreProjectControllerBase::OnJexoStoreInitialized() {
    SetInitialized();
    LoadProducts();
}

void JexoStoreProjectControllerBase::LoadProducts() {
    if (!IsInitialized() || IsProductsLoaded() || _isProductLoading) return;
    // Before the call, so that an answer within it counts.
    _isProductLoading = true;
    if (!_jexoStore->LoadProducts()) _isProductLoading = false;
}

std::shared_ptr<ProductInfo> JexoStoreProjectControllerBase::GetProductInfo(std::string_view id) const {
    return IsInitialized() ? _jexoStore->GetIProductInfoById(id) : nullptr;
}

std::shared_ptr<ProductInfo> JexoStoreProjectControllerBase::GetProductInfoByStoreId(const std::string& storeId) const {
    return JexoStore().GetProductInfoByStoreId(storeId);
}

std::string JexoStoreProjectControllerBase::GetPrice(std::string_view id, bool shouldLoadProducts) {
    return IsInitialized() ? GetPrice(_configData->Find(id), shouldLoadProducts) : "";
}

std::string JexoStoreProjectControllerBase::GetPrice(const std::shared_ptr<ProductInfo>& product,
                                                     bool shouldLoadProducts) {
    std::string price;
    if (!product || product->TryGetPrice(price)) return price;
    if (shouldLoadProducts) LoadProducts();
    return {};
}

bool JexoStoreProjectControllerBase::BuyProduct(std::string_view id) {
    return IsInitialized() && BuyProduct(_configData->Find(id));
}

bool JexoStoreProjectControllerBase::BuyProduct(const std::shared_ptr<ProductInfo>& product) {
    if (!IsInitialized() || !product) return false;
    _productToBuy = product;
    _loadsForPurchase = 0;
    PurchaseBegan(product);
    return BuyProduct();
}

bool JexoStoreProjectControllerBase::BuyProduct() {
    if (_productToBuy && _productToBuy->IsDataLoaded()) {
        _jexoStore->BuyProduct(std::exchange(_productToBuy, nullptr));
        return true;
    }
    LoadProducts();
    // Offline, the answer to an earlier request may still come, whenever the connection does.
    const bool canBegin = _isProductLoading && _jexoStore->IsInternetAvailable();
    if (!canBegin) _productToBuy = nullptr;  // or a later load would open the store's sheet out of the blue
    return canBegin;
}

void JexoStoreProjectControllerBase::OnLoadProductsResult(bool success, const JexoStoreErrorMessage& error) {
    _isProductLoading = false;
    if (success) ProductsLoaded();
    if (!_productToBuy) return;
    bool isHopeless = !_productToBuy->IsDataLoaded() && ++_loadsForPurchase >= MostLoadsForPurchase;
    if (success && !isHopeless && BuyProduct()) return;
    _productToBuy = nullptr;
    OnPurchaseFailed(success ? JexoStoreErrorMessage::EmptyProductsResult() : error);
}

void JexoStoreProjectControllerBase::OnPurchaseComplete(const IapResultList& purchases) {
    ProductList completed;
    for (const auto& purchase : purchases) {
        std::string storeId = purchase->StoreProductId();
        std::shared_ptr<ProductInfo> product = GetProductInfoByStoreId(storeId);
        if (purchase->PurchaseState() != PurchaseState::Purchased) {
            OnPurchaseFailed(JexoStoreErrorMessage::PendingPurchase(storeId));
        } else if (!product) {
            OnPurchaseFailed(JexoStoreErrorMessage::NotFoundId(storeId));
        } else {
            completed.push_back(product);
            OnPurchaseComplete(product, purchase->Quantity());
        }
    }
    if (!completed.empty()) PurchaseComplete(completed);
}

void JexoStoreProjectControllerBase::OnTransactionsUpdated(const IapResultList& purchases) {
    for (const auto& purchase : purchases) {
        if (purchase->PurchaseState() != PurchaseState::Pending) OnPurchaseUpdated(*purchase);
    }
    TransactionsUpdated(purchases);
}

}  // namespace vellicor::platform
