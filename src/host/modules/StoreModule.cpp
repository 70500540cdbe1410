#include "host/modules/StoreModule.h"

#include <fmt/format.h>

#include <cmath>

#include "core/extensions/TextMask.h"
#include "engine/Application.h"
#include "host/Words.h"

namespace vellicor::host {

namespace {

// The codes of the phone's billing.
constexpr int UserCancelled = 1, BillingUnavailable = 3, PaymentFailed = 6, AlreadyOwned = 7;

// "4.99" of "$4.99", in millionths.
int64_t Micros(const std::string& price) {
    size_t digits = price.find_first_of("0123456789");
    double amount = 0;
    if (digits != std::string::npos) JsonValue(price.substr(digits)).TryTo(amount);
    return std::llround(amount * 1'000'000);
}

std::string ListedName(const platform::ProductInfo& product) {
    std::string type = product.GameProductType;
    std::ranges::replace(type, ' ', '_');
    return FillMask(Words("host_product_" + type), product.ProductAmount);
}

}  // namespace

StoreModule::StoreModule(std::shared_ptr<Device> device)
    : DeviceModule(std::move(device)),
      _catalogue(FromJson<platform::StoreConfigData>(Device::Asset("Configs/IAPs.json", "{}"))) {
    Method("JexoStoreInit",
           [this](const std::string&) { SendPurchases("ESUpdateTransactionsFinished", _device->State().Purchases); });
    Method("JexoStoreAddProducts", [](const std::string&) {});
    Method("JexoStoreLoad", [this](const std::string& request) { Load(request); });
    Method("JexoStoreBuy", [this](const std::string& request) {
        App().GetRoutines().Start(Buy(JsonValue::Parse(request)["productId"].To<std::string>()));
    });
    Method("JexoStoreConsume", [this](const std::string& request) { Consume(request); });
}

JsonValue StoreModule::Details(const platform::ProductInfo& product) const {
    JsonValue offer, details;
    offer["priceAmountMicros"] = Micros(product.DefaultPrice);
    offer["priceCurrencyCode"] = "USD";
    offer["formattedPrice"] = product.DefaultPrice;
    details["productId"] = product.StoreId();
    details["title"] = ListedName(product);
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

Routine StoreModule::Buy(std::string productId) {
    using enum HostSettings::PurchaseAnswer;
    HostSettings::PurchaseAnswer answer = _device->Settings().Purchases;
    if (std::ranges::count(_device->State().Purchases, productId, &DeviceState::Purchase::productId) > 0) {
        Fail(AlreadyOwned, "The product is owned already.");
        co_return;
    }
    if (answer == Late) co_await WaitReal(HostSettings::LateSeconds);
    if (answer == Ask) {
        const Ref<Card> sheet = OpenSheet(productId);
        co_await Until([sheet] { return !sheet || sheet->Chosen() != Card::Choice::None; });
        answer = sheet && sheet->Chosen() == Card::Choice::Accepted ? Bought : Cancelled;
        Card::Close(sheet);
    }
    if (answer == Cancelled) Fail(UserCancelled, "The user has cancelled.");
    if (answer == Refused) Fail(BillingUnavailable, "There is no billing on this device.");
    if (answer == Failed) Fail(PaymentFailed, "The payment has failed.");
    if (answer == Bought || answer == Late || answer == Pending) Sell(productId, answer == Pending);
}

Ref<Card> StoreModule::OpenSheet(const std::string& productId) const {
    Ref<Card> sheet = Card::Open("host/store-sheet");
    for (const auto& product : _catalogue.Products) {
        if (sheet && product->StoreId() == productId) sheet->SetProduct(ListedName(*product), product->DefaultPrice);
    }
    return sheet;
}

void StoreModule::Sell(const std::string& productId, bool isPending) {
    int64_t now = DateTime::UtcNow().UnixSeconds() * 1000;
    std::vector<DeviceState::Purchase>& purchases = _device->State().Purchases;
    purchases.push_back({productId, fmt::format("desktop.{}.{}", now, ++_device->State().Orders), now});
    _device->SaveState();
    SendPurchases("ESPaymentTransactionFinished", {purchases.back()}, isPending);
    if (!isPending) SendPurchases("ESUpdateTransactionsFinished", purchases);
}

void StoreModule::Fail(int code, const std::string& description) {
    JsonValue error;
    error["errorCode"] = code;
    error["errorDescription"] = description;
    ToGame().SendJson("ESPaymentTransactionFailed", error);
}

void StoreModule::Consume(const std::string& request) {
    auto productId = JsonValue::Parse(request)["productId"].To<std::string>();
    std::erase_if(_device->State().Purchases, [&](const auto& purchase) { return purchase.productId == productId; });
    _device->SaveState();
    ToGame().Send("ESConsumeTransactionFinished");
}

void StoreModule::SendPurchases(const char* message, const std::vector<DeviceState::Purchase>& purchases,
                                bool arePending) {
    JsonValue answer;
    answer["purchases"] = JsonValue::List();
    for (const DeviceState::Purchase& purchase : purchases) {
        JsonValue item = JsonValue::From(purchase);
        item["packageName"] = App().Options().PackageId;
        item["purchaseState"] = arePending ? 2 : 1;
        item["purchaseToken"] = purchase.orderId;
        item["quantity"] = 1;
        answer["purchases"].Add(item);
    }
    ToGame().SendJson(message, answer);
}

}  // namespace vellicor::host
