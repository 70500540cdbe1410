#pragma once

#include <unordered_map>

#include "platform/store/ITalvenorStore.h"
#include "platform/store/ProductInfo.h"

namespace vellicor::platform {

// The catalogue at run time: products by their id in the store, in the order in which they came. Products without such
// an id can't be sold and stay out.
class ProductsHandler {
public:
    explicit ProductsHandler(const StoreConfigData& configData);

    const ProductList& Products() const { return _products; }
    bool IsConsumables() const { return _isConsumables; }  // whether there was ever a consumable product
    bool IsAllProductsLoaded() const;

    bool TryAddProduct(const std::shared_ptr<ProductInfo>& product);  // false when the store id is known
    // From the last to the first; only what was added stays in the list.
    void AddProductsAndRemoveDuplicates(ProductList& products);

    std::shared_ptr<ProductInfo> GetProductByGameId(std::string_view id) const;
    std::shared_ptr<ProductInfo> GetProductByStoreId(const std::string& storeId) const;
    ProductList GetProductsByGameType(std::string_view type) const;
    ProductList GetProductsByStoreType(StoreProductType type) const;
    // The products whose details are still missing; false when there are none.
    bool TryGetProductsRequestData(JexoStoreProductsRequestData& request) const;

private:
    ProductList _products;
    std::unordered_map<std::string, std::shared_ptr<ProductInfo>> _byStoreId;
    bool _isConsumables = false;
};

}  // namespace vellicor::platform
