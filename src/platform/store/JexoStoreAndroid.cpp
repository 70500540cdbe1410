/*
 * Drives the native store module with JSON requests and turns its messages back into store events.
 * Product details are attached to the products of the shared handler, where the game reads them.
 * Purchases are first announced to the listeners; after that, the delivered consumables are
 * recorded, and those in the list of current purchases are also queued for consumption. The record
 * on disk is what keeps a purchase from being delivered again before the store has consumed it.
 */
#include "platform/store/JexoStoreAndroid.h"

#include <fmt/format.h>

#include <ranges>

#include "core/json/JsonValue.h"
#include "platform/store/ProductsHandler.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

namespace {

void Call(const char* method, const std::string& json) {
    AndroidInvoker::CallStatic(AndroidModule::Store, method, JexoStoreAndroid::Tag, {json});
}

TransactionResultAndroid ReadPurchases(const std::string& data) {
    auto result = FromJson<TransactionResultAndroid>(data);
    // The loops below dereference each purchase without a check, so null entries have to go first.
    std::erase(result.purchases, nullptr);
    return result;
}

}  // namespace

JexoStoreProductsParams::JexoStoreProductsParams(const ProductList& products) {
    for (const auto& product : products) {
        // The trial mark counts only for subscriptions. A type that is neither NonConsumable nor
        // Subscription falls into consumable.
        auto& list = product->StoreProductType == StoreProductType::NonConsumable  ? nonconsumable
                     : product->StoreProductType != StoreProductType::Subscription ? consumable
                     : product->IsTrial                                            ? trialSubs
                                                                                   : subs;
        list.push_back(product->StoreId());
    }
}

// Takes the first price text it finds: the one-time offer, then the first entry of the offer list,
// then the subscription phases. An empty result means that the store gave no price.
std::string ProductAndroid::Price() const {
    if (oneTimePurchaseOfferDetails && !oneTimePurchaseOfferDetails->formattedPrice.empty()) {
        return oneTimePurchaseOfferDetails->formattedPrice;
    }
    if (!oneTimePurchaseOfferDetailsList.empty() && !oneTimePurchaseOfferDetailsList[0].formattedPrice.empty()) {
        return oneTimePurchaseOfferDetailsList[0].formattedPrice;
    }
    for (const SubscriptionOffer& offer : subscriptionOfferDetails) {
        for (const SubscriptionPurchaseDetails& phase : offer.pricingPhases) {
            // Free phases are passed over so that the price shown is the one that will be paid:
            // with phases of 0 and 4990000 micros, the text of the second is returned.
            if (phase.priceAmountMicros > 0) return phase.formattedPrice;
        }
    }
    return {};
}

void JexoStoreAndroid::Init(const JexoStoreInitParams& initParams, std::shared_ptr<ProductsHandler> products) {
    _products = std::move(products);
    _consumed = std::make_unique<ConsumedProducts>(_products);
    // Messages may come from here on, and their handlers use _products and _consumed, so both must
    // be set before this.
    JexoDispatcher::RegisterListener(this);
    Call("JexoStoreInit", ToJson(initParams));
    // Set before the event, so that a listener which asks IsInitialized gets true.
    _isInitialized = true;
    JexoStoreInitialized();
}

void JexoStoreAndroid::AddProducts(const ProductList& products) {
    Call("JexoStoreAddProducts", ToJson(JexoStoreProductsParams(products)));
}

bool JexoStoreAndroid::LoadProducts(const JexoStoreProductsRequestData& request) {
    Call("JexoStoreLoad", ToJson(request));
    return true;
}

void JexoStoreAndroid::BuyProduct(const ProductInfo& product, const std::string& offerToken) {
    JsonValue request;
    request["productId"] = product.StoreId();
    // The key is left out when no offer is chosen, rather than sent with an empty text.
    if (!offerToken.empty()) request["offerToken"] = offerToken;
    Call("JexoStoreBuy", request.ToText());
}

std::string JexoStoreAndroid::FormatFloatPrice(const std::string&, float price) {
    return fmt::format("{}", price);
}
std::string JexoStoreAndroid::FormatMicrosPrice(const std::string&, int64_t microsPrice) {
    // 1990000 micros become 1.99, and 5000000 become 5.00. The result has no currency sign.
    return fmt::format("{:.2f}", static_cast<double>(microsPrice) / 1'000'000);
}

// Picks the handler by the message's name and parses the data only in the branches that need it. A
// name not listed here is ignored.
void JexoStoreAndroid::OnNativeMessage(const std::string& message, const std::string& data) {
    if (message == "ESProductsRequestFinished") {
        OnProductDetails(FromJson<StoreDataAndroid>(data));
    } else if (message == "ESProductsRequestFailed") {
        LoadProductsResult(false, FromJson<JexoStoreErrorMessage>(data));
    } else if (message == "ESPaymentTransactionFinished") {
        OnPurchaseFinished(ReadPurchases(data));
    } else if (message == "ESPaymentTransactionFailed") {
        PurchaseFailed(FromJson<JexoStoreErrorMessage>(data));
    } else if (message == "ESUpdateTransactionsFinished") {
        OnCurrentPurchases(ReadPurchases(data));
    } else if (message == "ESConsumeTransactionFinished") {
        _consumption->OnFinished();
    } else if (message == "ESConsumeTransactionFailed") {
        _consumption->OnFailed();
    }
}

// Of two entries with one id the first counts.
void JexoStoreAndroid::OnProductDetails(StoreDataAndroid details) {
    // Each assignment replaces the one before it, so going backwards leaves the first entry in
    // place: for A1, B, A2 the product A gets A2 and then A1.
    for (const auto& product : details.products | std::views::reverse) {
        if (!product || product->productId.empty()) continue;
        auto& oneTime = product->oneTimePurchaseOfferDetails;
        // A blank offer would give no useful details, so the first entry of the list takes its
        // place before the product is attached.
        if (oneTime && oneTime->IsBlank() && !product->oneTimePurchaseOfferDetailsList.empty()) {
            oneTime = product->oneTimePurchaseOfferDetailsList.front();
        }
        // Details of an id that the handler doesn't know are dropped.
        if (auto known = _products->GetProductByStoreId(product->productId)) known->StoreInfo = product;
    }
    LoadProductsResult(true, {});
}

// Picks the purchases that may be recorded and consumed: not pending, known to the handler and of
// the Consumable type. The others must stay out, since consuming one would make the store forget
// it.
std::vector<std::shared_ptr<IapResultItemAndroid>> JexoStoreAndroid::DeliveredConsumables(
    const TransactionResultAndroid& result) const {
    std::vector<std::shared_ptr<IapResultItemAndroid>> delivered;
    for (const auto& purchase : result.purchases) {
        if (purchase->PurchaseState() == PurchaseState::Pending) continue;
        auto product = _products->GetProductByStoreId(purchase->productId);
        if (product && product->StoreProductType == StoreProductType::Consumable) delivered.push_back(purchase);
    }
    return delivered;
}

void JexoStoreAndroid::OnPurchaseFinished(const TransactionResultAndroid& result) {
    PurchaseComplete(IapResultList(result.purchases.begin(), result.purchases.end()));
    // Recorded only after the listeners have run: if the game ends in between, the purchase is
    // still unrecorded and is delivered at the next report. A failed write needs no handling here,
    // as OnCurrentPurchases tries it again.
    for (const auto& purchase : DeliveredConsumables(result)) _consumed->SaveConsumedProduct(purchase);
}

void JexoStoreAndroid::OnCurrentPurchases(const TransactionResultAndroid& result) {
    // Filtered before the loop below records anything; the other way round, new consumables would
    // already be known and never reach the listeners.
    TransactionsUpdated(_consumed->GetProducts(result));
    // The store forgets what is consumed. While the disk is full, what was bought is not saved either: if the game ends
    // so, the next start can deliver it again.
    for (const auto& purchase : DeliveredConsumables(result)) {
        // For a purchase recorded earlier this returns true without writing again, which is how
        // one from OnPurchaseFinished comes to be consumed.
        if (_consumed->SaveConsumedProduct(purchase)) ConsumeProduct(purchase->productId);
    }
}

}  // namespace vellicor::platform
