#include "platform/store/ProductsHandler.h"

#include <algorithm>

namespace vellicor::platform {

namespace {

template <class Condition>
ProductList Those(const ProductList& products, Condition condition) {
    ProductList found;
    std::ranges::copy_if(products, std::back_inserter(found), condition);
    return found;
}

template <class Condition>
std::shared_ptr<ProductInfo> First(const ProductList& products, Condition condition) {
    auto found = std::ranges::find_if(products, condition);
    return found == products.end() ? nullptr : *found;
}

}  // namespace

std::shared_ptr<ProductInfo> StoreConfigData::Find(std::string_view productId) const {
    return First(Products, [&](const auto& product) { return product->ProductId == productId; });
}

ProductsHandler::ProductsHandler(const StoreConfigData& configData) {
    for (const auto& product : configData.Products) TryAddProduct(product);
}

bool ProductsHandler::TryAddProduct(const std::shared_ptr<ProductInfo>& product) {
    if (product->StoreId().empty() || !_byStoreId.emplace(product->StoreId(), product).second) return false;
    _products.push_back(product);
    _isConsumables |= product->StoreProductType == StoreProductType::Consumable;
    return true;
}

void ProductsHandler::AddProductsAndRemoveDuplicates(ProductList& products) {
    for (size_t i = products.size(); i-- > 0;) {
        if (!TryAddProduct(products[i])) products.erase(products.begin() + static_cast<ptrdiff_t>(i));
    }
}

bool ProductsHandler::IsAllProductsLoaded() const {
    return std::ranges::all_of(_products, [](const auto& product) { return product->IsDataLoaded(); });
}

std::shared_ptr<ProductInfo> ProductsHandler::GetProductByGameId(std::string_view id) const {
    return First(_products, [&](const auto& product) { return product->ProductId == id; });
}

std::shared_ptr<ProductInfo> ProductsHandler::GetProductByStoreId(const std::string& storeId) const {
    auto found = _byStoreId.find(storeId);
    return found == _byStoreId.end() ? nullptr : found->second;
}

ProductList ProductsHandler::GetProductsByGameType(std::string_view type) const {
    return Those(_products, [&](const auto& product) { return product->GameProductType == type; });
}

ProductList ProductsHandler::GetProductsByStoreType(StoreProductType type) const {
    return Those(_products, [&](const auto& product) { return product->StoreProductType == type; });
}

bool ProductsHandler::TryGetProductsRequestData(JexoStoreProductsRequestData& request) const {
    request.productIds.clear();
    for (const auto& product : _products) {
        if (!product->IsDataLoaded()) request.productIds.push_back(product->StoreId());
    }
    return !request.productIds.empty();
}

}  // namespace vellicor::platform
