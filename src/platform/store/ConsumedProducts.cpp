/*
 * Keeps the record of delivered purchases in memory and writes it to disk as one JSON text. The
 * constructor loads it, or takes it over from an older key in the preferences. After that,
 * purchases are compared by order, both to filter what the store reports and to avoid a second
 * entry.
 */
#include "platform/store/ConsumedProducts.h"

#include <algorithm>

#include "core/data/IDataProvider.h"
#include "core/json/JsonValue.h"
#include "platform/store/ProductsHandler.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

constexpr const char* ConsumedKey = "consumed_products";
constexpr const char* ConsumedOldKey = "JexoStore.Consumed";

// A text counts as a record only if it converts and its purchases are a list. Null entries are
// removed because Holds dereferences each one.
bool TryParse(const std::string& text, TransactionResultAndroid& record) {
    const std::optional<JsonValue> parsed = JsonValue::TryParse(text);
    if (!parsed || !parsed->TryTo(record)) return false;
    std::erase(record.purchases, nullptr);
    return (*parsed)["purchases"].IsList();
}

}  // namespace

ConsumedProducts::ConsumedProducts(std::shared_ptr<const ProductsHandler> products) : _products(std::move(products)) {
    std::string text;
    if (_saveHelper.TryToRead(ConsumedKey, text) && TryParse(text, _consumed)) return;
    // TryParse can refuse a text after filling the record, so the record starts again from empty.
    _consumed = {};
    IDataProvider& preferences = WrapperContext::GetDataProvider();
    if (preferences.HasKey(ConsumedOldKey)) {
        TryParse(preferences.GetValue<std::string>(ConsumedOldKey), _consumed);
        Save();
        preferences.Delete(ConsumedOldKey);
    } else {
        Save();
    }
}

void ConsumedProducts::Save() {
    _isSaved = _saveHelper.Save(ConsumedKey, ToJson(_consumed));
}

bool ConsumedProducts::Holds(const IapResultItemAndroid& purchase) const {
    return std::ranges::any_of(_consumed.purchases, [&](const auto& known) { return known->IsSameOrder(purchase); });
}

bool ConsumedProducts::SaveConsumedProduct(const std::shared_ptr<IapResultItemAndroid>& purchase) {
    const bool isKnown = Holds(*purchase);
    if (!isKnown) _consumed.purchases.push_back(purchase);
    // Skipped only for a known purchase when the last write succeeded. The whole list is written
    // each time, so one success also stores purchases whose own write had failed.
    if (!isKnown || !_isSaved) Save();
    return _isSaved;
}

IapResultList ConsumedProducts::GetProducts(const TransactionResultAndroid& result) const {
    IapResultList purchases;
    for (const auto& purchase : result.purchases) {
        // The record filters only while IsConsumables holds; otherwise each purchase passes, known
        // or not.
        if (!_products->IsConsumables() || !Holds(*purchase)) purchases.push_back(purchase);
    }
    return purchases;
}

}  // namespace vellicor::platform
