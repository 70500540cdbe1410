#pragma once

#include "platform/store/ITalvenorStore.h"

// What the native store module sends, member by member.
namespace vellicor::platform {

struct OnTimePurchaseDetails {
    int64_t priceAmountMicros = 0;
    std::string priceCurrencyCode;
    std::string formattedPrice;

    bool IsBlank() const { return priceAmountMicros == 0 && priceCurrencyCode.empty() && formattedPrice.empty(); }

    static void Describe(auto& fields) {
        fields.template Class<OnTimePurchaseDetails>();
        fields("priceAmountMicros", &OnTimePurchaseDetails::priceAmountMicros, Public);
        fields("priceCurrencyCode", &OnTimePurchaseDetails::priceCurrencyCode, Public);
        fields("formattedPrice", &OnTimePurchaseDetails::formattedPrice, Public);
    }
};

struct SubscriptionPurchaseDetails : OnTimePurchaseDetails {
    std::string billingPeriod;
    int recurrenceMode = 0;
    int billingCycleCount = 0;

    static void Describe(auto& fields) {
        fields.template Class<SubscriptionPurchaseDetails, OnTimePurchaseDetails>();
        fields("billingPeriod", &SubscriptionPurchaseDetails::billingPeriod, Public);
        fields("recurrenceMode", &SubscriptionPurchaseDetails::recurrenceMode, Public);
        fields("billingCycleCount", &SubscriptionPurchaseDetails::billingCycleCount, Public);
    }
};

struct SubscriptionOffer {
    std::string offerIdToken;
    std::vector<SubscriptionPurchaseDetails> pricingPhases;
    std::vector<std::string> offerTags;

    static void Describe(auto& fields) {
        fields.template Class<SubscriptionOffer>();
        fields("offerIdToken", &SubscriptionOffer::offerIdToken, Public);
        fields("pricingPhases", &SubscriptionOffer::pricingPhases, Public);
        fields("offerTags", &SubscriptionOffer::offerTags, Public);
    }
};

// The store's details of a product.
struct ProductAndroid : IStoreProduct {
    std::string productId;
    std::string type;
    std::string title;
    std::string description;
    std::vector<std::string> localizedIn;
    std::string skuDetailsToken;
    std::optional<OnTimePurchaseDetails> oneTimePurchaseOfferDetails;
    std::vector<OnTimePurchaseDetails> oneTimePurchaseOfferDetailsList;
    std::vector<SubscriptionOffer> subscriptionOfferDetails;

    // Of the one-time offer, else of the first paid phase of a subscription.
    std::string Price() const override;

    static void Describe(auto& fields) {
        fields.template Class<ProductAndroid>();
        fields("productId", &ProductAndroid::productId, Public);
        fields("type", &ProductAndroid::type, Public);
        fields("title", &ProductAndroid::title, Public);
        fields("description", &ProductAndroid::description, Public);
        fields("localizedIn", &ProductAndroid::localizedIn, Public);
        fields("skuDetailsToken", &ProductAndroid::skuDetailsToken, Public);
        fields("oneTimePurchaseOfferDetails", &ProductAndroid::oneTimePurchaseOfferDetails, Public);
        fields("oneTimePurchaseOfferDetailsList", &ProductAndroid::oneTimePurchaseOfferDetailsList, Public);
        fields("subscriptionOfferDetails", &ProductAndroid::subscriptionOfferDetails, Public);
    }
};

struct StoreDataAndroid {
    std::vector<std::shared_ptr<ProductAndroid>> products;

    static void Describe(auto& fields) {
        fields.template Class<StoreDataAndroid>();
        fields("products", &StoreDataAndroid::products, Public);
    }
};

struct IapResultItemAndroid : IIapResultItem {
    std::string packageName;
    std::string productId;
    int64_t purchaseTime = 0;
    std::string developerPayload;
    std::string orderId;
    int purchaseState = 0;
    std::string purchaseToken;
    int quantity = 0;

    int64_t PurchaseTime() const override { return purchaseTime; }
    std::string StoreProductId() const override { return productId; }
    std::string OrderId() const override { return orderId; }
    std::string PurchaseToken() const override { return purchaseToken; }
    platform::PurchaseState PurchaseState() const override {
        bool isPending = purchaseState == 2 || purchaseState == 4;
        return isPending ? platform::PurchaseState::Pending : platform::PurchaseState::Purchased;
    }
    int Quantity() const override { return quantity; }
    bool IsSameOrder(const IapResultItemAndroid& other) const {
        return orderId == other.orderId && purchaseTime == other.purchaseTime;
    }

    static void Describe(auto& fields) {
        fields.template Class<IapResultItemAndroid>();
        fields("packageName", &IapResultItemAndroid::packageName, Public);
        fields("productId", &IapResultItemAndroid::productId, Public);
        fields("purchaseTime", &IapResultItemAndroid::purchaseTime, Public);
        fields("developerPayload", &IapResultItemAndroid::developerPayload, Public);
        fields("orderId", &IapResultItemAndroid::orderId, Public);
        fields("purchaseState", &IapResultItemAndroid::purchaseState, Public);
        fields("purchaseToken", &IapResultItemAndroid::purchaseToken, Public);
        fields("quantity", &IapResultItemAndroid::quantity, Public);
    }
};

struct TransactionResultAndroid {
    std::vector<std::shared_ptr<IapResultItemAndroid>> purchases;

    static void Describe(auto& fields) {
        fields.template Class<TransactionResultAndroid>();
        fields("purchases", &TransactionResultAndroid::purchases, Public);
    }
};

}  // namespace vellicor::platform
