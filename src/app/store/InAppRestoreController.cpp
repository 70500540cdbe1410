/*
 * Keeps paid purchases in a saved list until a handler reports them delivered. KeepUnfinished adds
 * a purchase, writes the list and then offers it, while AddHandler offers a newcomer what is
 * already kept. Both go through RetryCached, which removes each purchase that its handler accepts
 * and writes the list again. Handlers may call back in here, so the loops run over copies and
 * _beingOffered marks what is on offer.
 */
#include "app/store/InAppRestoreController.h"

#include <algorithm>
#include <ranges>

#include "app/common/EDebugUtils.h"
#include "core/extensions/CollectionExtensions.h"
#include "core/utils/ApplicationUtils.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::app {

struct InAppRestoreData {
    // The store repeats an order only until it is consumed, so the latest ones are enough.
    static constexpr size_t MostKnownOrders = 200;

    std::vector<PaidPurchase> Unfinished;
    std::vector<std::string> KnownOrders;

    static void Describe(auto& fields) {
        fields.template Class<InAppRestoreData>(ClassId(1), ContainerId(1));
        fields("Unfinished", &InAppRestoreData::Unfinished, At(0));
        fields("KnownOrders", &InAppRestoreData::KnownOrders, At(1));
    }
};

class InAppRestoreController::DataWrapper : public storage::LazyDataWrapper<InAppRestoreData> {};

namespace {

// An exception counts as not delivered: it is logged, and the purchase stays kept for a later
// offer.
bool IsDeliveredBy(IInAppRestoreHandler& handler, const PaidPurchase& purchase) {
    try {
        return handler.TryRestore(purchase);
    } catch (const std::exception& error) {
        EDebugUtils::LogToLocalAndAnalytics("inapp_restore", purchase.ProductId, error,
                                            GameHandledReasonClient::logic_error);
        return false;
    }
}

}  // namespace

InAppRestoreController::InAppRestoreController(storage::LocalStorage& storage)
    : _storage(&storage),
      _wrapper(storage.CreateDataWrapper<DataWrapper>(ApplicationUtils::SaveDirectory(), "inapp_restore_data")) {}

const std::vector<PaidPurchase>& InAppRestoreController::Unfinished() const {
    return _wrapper->Data()->Unfinished;
}

void InAppRestoreController::AddHandler(const Ref<IInAppRestoreHandler>& handler) {
    if (!handler || std::ranges::count(_handlers, handler) > 0) return;
    _handlers.push_back(handler);
    RetryCached(*handler);
}

void InAppRestoreController::KeepUnfinished(const PaidPurchase& purchase) {
    InAppRestoreData& data = *_wrapper->Data();
    // Empty order ids are never put into KnownOrders, so purchases without one are not taken for
    // repeats and each is kept.
    if (purchase.ProductId.empty() || std::ranges::count(data.KnownOrders, purchase.OrderId) > 0) return;
    if (!purchase.OrderId.empty()) data.KnownOrders.push_back(purchase.OrderId);
    // With 200 known orders, the 201st pushes out the oldest.
    if (data.KnownOrders.size() > InAppRestoreData::MostKnownOrders) data.KnownOrders.erase(data.KnownOrders.begin());
    data.Unfinished.push_back(purchase);
    _wrapper->Write();
    for (const Ref<IInAppRestoreHandler>& handler : std::vector(_handlers)) {
        if (handler) RetryCached(*handler);
    }
}

void InAppRestoreController::RetryCached(IInAppRestoreHandler& handler) {
    const std::vector<PaidPurchase> kept = Unfinished();
    for (const PaidPurchase& purchase : kept | std::views::reverse) {
        // Equal purchases are told apart by number only. With two kept and one on offer, 2 <= 1
        // fails and the second is offered; with one kept and on offer, 1 <= 1 skips it. One that a
        // nested call has already delivered gives 0 <= 0 and is skipped too.
        if (std::ranges::count(Unfinished(), purchase) <= std::ranges::count(_beingOffered, purchase)) continue;
        _beingOffered.push_back(purchase);
        // The next start may ask another handler, which doesn't know what this one has delivered.
        _storage->SaveTogether([&] {
            if (!IsDeliveredBy(handler, purchase)) return;
            RemoveFirst(_wrapper->Data()->Unfinished, purchase);
            _wrapper->Write();
        });
        _beingOffered.pop_back();
    }
}

}  // namespace vellicor::app
