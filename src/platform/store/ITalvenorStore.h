/*
 * Defines what passes between the game's store controller and a store: the products asked for, the
 * purchases reported and the events that carry results. Requests go down through the virtual
 * methods, and most outcomes come back later through events rather than return values. Products
 * are named by their store ids in the request data. The structs describe their own fields so that
 * they can be sent as JSON.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "platform/store/JexoStoreErrorMessage.h"
#include "platform/store/ProductInfo.h"

namespace vellicor::platform {

class ProductsHandler;

// The Android store neither records nor consumes a consumable while it is Pending.
enum class PurchaseState : int32_t { Unspecified = 0, Purchased = 1, Pending = 2 };

// One purchase as the store reports it.
class IIapResultItem {
public:
    virtual ~IIapResultItem() = default;
    virtual int64_t PurchaseTime() const = 0;
    virtual std::string StoreProductId() const = 0;
    virtual std::string OrderId() const = 0;
    virtual std::string PurchaseToken() const = 0;
    virtual platform::PurchaseState PurchaseState() const = 0;
    virtual int Quantity() const = 0;
};
using IapResultList = std::vector<std::shared_ptr<IIapResultItem>>;

// Store ids by the kind of their products.
struct JexoStoreProductsParams {
    std::vector<std::string> consumable;
    std::vector<std::string> nonconsumable;
    std::vector<std::string> subs;
    std::vector<std::string> trialSubs;

    JexoStoreProductsParams() = default;
    // Sorts the products by kind, so each one lands in exactly one of the four lists, by its store
    // id.
    explicit JexoStoreProductsParams(const ProductList& products);

    // The quoted names become the keys of the JSON that goes to the native store, so they must
    // stay as that side expects them even if a member is renamed.
    static void Describe(auto& fields) {
        fields.template Class<JexoStoreProductsParams>();
        fields("consumable", &JexoStoreProductsParams::consumable, Public);
        fields("nonconsumable", &JexoStoreProductsParams::nonconsumable, Public);
        fields("subs", &JexoStoreProductsParams::subs, Public);
        fields("trialSubs", &JexoStoreProductsParams::trialSubs, Public);
    }
};

struct JexoStoreInitParams : JexoStoreProductsParams {
    bool alerts = false;
    bool logs = false;
    bool sandbox = false;

    static void Describe(auto& fields) {
        // Naming the base class brings in its four lists, so one JSON object carries both the
        // products and the switches.
        fields.template Class<JexoStoreInitParams, JexoStoreProductsParams>();
        fields("alerts", &JexoStoreInitParams::alerts, Public);
        fields("logs", &JexoStoreInitParams::logs, Public);
        fields("sandbox", &JexoStoreInitParams::sandbox, Public);
    }
};

struct JexoStoreProductsRequestData {
    std::vector<std::string> productIds;

    static void Describe(auto& fields) {
        fields.template Class<JexoStoreProductsRequestData>();
        fields("productIds", &JexoStoreProductsRequestData::productIds, Public);
    }
};

// A store, as the controllers drive it.
class ITalvenorStore {
public:
    virtual ~ITalvenorStore() = default;
    virtual bool IsInitialized() const = 0;

    // The Android store raises this inside Init, so a listener has to be added before Init is
    // called.
    Event<> JexoStoreInitialized;
    Event<const IapResultList&> TransactionsUpdated;  // the user's current purchases
    // The bool tells whether the load succeeded. On success the Android store passes an empty
    // message, so the message matters only with false.
    Event<bool, const JexoStoreErrorMessage&> LoadProductsResult;
    // On Android the listeners run before the purchase is recorded as delivered.
    Event<const IapResultList&> PurchaseComplete;
    Event<const JexoStoreErrorMessage&> PurchaseFailed;

    // The handler is shared with the caller: the store writes the loaded details into its
    // products, where the caller then finds them.
    virtual void Init(const JexoStoreInitParams& initParams, std::shared_ptr<ProductsHandler> products) = 0;
    virtual void AddProducts(const ProductList& products) = 0;
    virtual std::string FormatFloatPrice(const std::string& localId, float price) = 0;
    // A micro is a millionth of the currency unit, so 1990000 stands for 1.99.
    virtual std::string FormatMicrosPrice(const std::string& localId, int64_t microsPrice) = 0;
    // True means only that the request went out; the outcome follows in LoadProductsResult.
    virtual bool LoadProducts(const JexoStoreProductsRequestData& request) = 0;
    // An empty offerToken means that no particular offer was chosen.
    virtual void BuyProduct(const ProductInfo& product, const std::string& offerToken) = 0;
    virtual void UpdateTransactions() = 0;
    virtual DateTime GetServerTimestamp() = 0;
    // Takes the store id of the product, not the id used in the game.
    virtual void ConsumeProduct(const std::string& productId) = 0;
    virtual bool RestartDeferredPayments() = 0;
    virtual void CancelDeferredPayments() = 0;
};

}  // namespace vellicor::platform
