#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::platform {

enum class StoreProductType : int32_t { Consumable = 0, NonConsumable = 1, Subscription = 2 };

// What the store tells about a product.
class IStoreProduct {
public:
    virtual ~IStoreProduct() = default;
    virtual std::string Price() const = 0;  // as the user reads it; empty when the store has none
};

// A product that the game sells.
struct ProductInfo {
    std::string ProductId;  // the game's own
    std::string GameProductType;
    platform::StoreProductType StoreProductType = platform::StoreProductType::Consumable;
    int ProductAmount = 0;
    std::string GooglePlayProductID;
    std::string ItunesProductID;
    std::string DefaultPrice;
    bool IsTrial = false;

    std::shared_ptr<IStoreProduct> StoreInfo;  // null until the store's details arrive

    const std::string& StoreId() const { return GooglePlayProductID; }
    bool IsDataLoaded() const { return StoreInfo != nullptr; }
    bool TryGetPrice(std::string& price) const {
        price = StoreInfo ? StoreInfo->Price() : "";
        return StoreInfo != nullptr;
    }

    static void Describe(auto& fields) {
        fields.template Class<ProductInfo>();
        fields("ProductId", &ProductInfo::ProductId, Public);
        fields("GameProductType", &ProductInfo::GameProductType, Public);
        fields("StoreProductType", &ProductInfo::StoreProductType, Public);
        fields("ProductAmount", &ProductInfo::ProductAmount, Public);
        fields("GooglePlayProductID", &ProductInfo::GooglePlayProductID, Public);
        fields("ItunesProductID", &ProductInfo::ItunesProductID, Public);
        fields("DefaultPrice", &ProductInfo::DefaultPrice, Public);
        fields("IsTrial", &ProductInfo::IsTrial, Public);
    }
};

using ProductList = std::vector<std::shared_ptr<ProductInfo>>;

// The products that are configured for the game.
struct StoreConfigData {
    ProductList Products;

    bool IsEmpty() const { return Products.empty(); }
    // The first product with this id of the game, or null.
    std::shared_ptr<ProductInfo> Find(std::string_view productId) const;

    static void Describe(auto& fields) {
        fields.template Class<StoreConfigData>();
        fields("Products", &StoreConfigData::Products, Public);
    }
};

}  // namespace vellicor::platform
