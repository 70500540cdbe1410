#include "host/modules/StoreModule.h"

#include <cmath>

#include "engine/Application.h"

namespace vellicor::host {

namespace {

constexpr int PurchasesSwitchedOff = 3;  // the code of billing that isn't available

// "4.99" of "$4.99", in millionths.
int64_t Micros(const std::string& price) {
    size_t digits = price.find_first_of("0123456789");
    double amount = 0;
    if (digits != std::string::npos) JsonValue(price.substr(digits)).TryTo(amount);
    return std::llround(amount * 1'000'000);
}

}  // namespace

StoreModule::StoreModule(std::shared_ptr<Device> device)
    : DeviceModule(std::move(device)),
      _catalogue(FromJson<platform::StoreConfigData>(Device::Asset("Configs/IAPs.json", "{}"))) {
    Method("JexoStoreInit",
           [this](const std::string&) { SendPurchases("ESUpdateTransactionsFinished", _device->State().Purchases); });
    Method("JexoStoreAddProducts", [](const std::string&) {});
    Method("JexoStoreLoad", [this](const std::string& request) { Load(request); });
    Method("JexoStoreBuy", [this](const std::string& request) { Buy(request); });
    Method("JexoStoreConsume", [this](const std::string& request) { Consume(request); });
}

JsonValue StoreModule::Details(const platform::ProductInfo& product) const {
    JsonValue offer, details;
    offer["priceAmountMicros"] = Micros(product.DefaultPrice);
    offer["priceCurrencyCode"] = "USD";
    offer["formattedPrice"] = product.DefaultPrice;
    details["productId"] = product.StoreId();
    details["title"] = product.ProductId;
    if (product.StoreProductType == platform::StoreProductType::Subscription) {
        JsonValue subscription;
        subscription["pricingPhases"].Add(offer);
        details["subscriptionOfferDetails"].Add(subscription);
    } else {
        details["oneTimePurchaseOfferDetails"] = offer;
    }
    return details;
}

void StoreModule::Load(const std::string& request) {
    auto wanted = JsonValue::Parse(request)["productIds"].To<std::vector<std::string>>();
    JsonValue answer;
    answer["products"] = JsonValue::List();
    for (const auto& product : _catalogue.Products) {
        if (std::ranges::find(wanted, product->StoreId()) != wanted.end()) answer["products"].Add(Details(*product));
    }
    ToGame().SendJson("ESProductsRequestFinished", answer);
}

void StoreModule::Buy(const std::string& request) {
    if (!_device->Settings().Purchases) {
        JsonValue error;
        error["errorCode"] = PurchasesSwitchedOff;
        error["errorDescription"] = "Purchases are switched off in host/settings.json.";
        ToGame().SendJson("ESPaymentTransactionFailed", error);
        return;
    }
    int64_t now = DateTime::UtcNow().UnixSeconds() * 1000;
    std::vector<DeviceState::Purchase>& purchases = _device->State().Purchases;
    purchases.push_back({JsonValue::Parse(request)["productId"].To<std::string>(),
                         "desktop." + std::to_string(now) + "." + std::to_string(purchases.size()), now});
    _device->SaveState();
    SendPurchases("ESPaymentTransactionFinished", {purchases.back()});
    SendPurchases("ESUpdateTransactionsFinished", purchases);
}

void StoreModule::Consume(const std::string& request) {
    auto productId = JsonValue::Parse(request)["productId"].To<std::string>();
    std::erase_if(_device->State().Purchases, [&](const auto& purchase) { return purchase.productId == productId; });
    _device->SaveState();
    ToGame().Send("ESConsumeTransactionFinished");
}

void StoreModule::SendPurchases(const char* message, const std::vector<DeviceState::Purchase>& purchases) {
    JsonValue answer;
    answer["purchases"] = JsonValue::List();
    for (const DeviceState::Purchase& purchase : purchases) {
        JsonValue item = JsonValue::From(purchase);
        item["packageName"] = App().Options().PackageId;
        item["purchaseState"] = 1;
        item["purchaseToken"] = purchase.orderId;
        item["quantity"] = 1;
        answer["purchases"].Add(item);
    }
    ToGame().SendJson(message, answer);
}

}  // namespace vellicor::host
