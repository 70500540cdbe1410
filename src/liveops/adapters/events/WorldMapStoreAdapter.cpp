/*
 * Runs a ticket pack purchase from the tap to the answer. Purchase remembers the product and the
 * callback, and the store's events later settle them through Finish, which answers once. Analytics
 * are sent when the purchase starts and when the store reports its result, and a reported failure
 * also opens a popup.
 */
#include "liveops/adapters/events/WorldMapStoreAdapter.h"

#include "app/analytics/InAppAnalytics.h"
#include "app/popups/PurchaseFailedPopup.h"
#include "core/di/ProjectContext.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

WorldMapStoreAdapter::WorldMapStoreAdapter(Ref<app::StoreController> store, Ref<net::IInternetStateProvider> internet,
                                           std::shared_ptr<worldmap::WorldMapSettingsScriptable> settings)
    : _store(std::move(store)), _internet(std::move(internet)), _settings(std::move(settings)) {
    _store->ProductsLoaded.AddCall(this, [this] { ProductsLoaded(); });
    _store->PurchaseComplete.Add(this, &WorldMapStoreAdapter::OnPurchaseComplete);
    _store->PurchaseFailed.Add(this, &WorldMapStoreAdapter::OnPurchaseFailed);
}

WorldMapStoreAdapter::InternetWait WorldMapStoreAdapter::DoWithInternetAvailable(Action onAvailable) {
    return _internet->DoWithInternetAvailable(std::move(onAvailable));
}

void WorldMapStoreAdapter::CancelWaitInternet(InternetWait wait) {
    if (_internet) _internet->Cancel(wait);
}

// A second request during a running purchase is refused at once through its own callback, and the
// first one stays untouched. The product and the callback are stored before BuyProduct, so that a
// result reported during that call already finds them. If the store won't start the purchase, the
// answer is no, with no analytics and no popup from here.
void WorldMapStoreAdapter::Purchase(const std::string& productId, std::function<void(bool)> onResult) {
    if (!_pendingProductId.empty()) return onResult(false);
    _pendingProductId = productId;
    _onResult = std::move(onResult);
    _store->BuyProduct(productId) ? SendAction(productId) : Finish(false);
}

// Reports only the two packs named in the settings; any other product is bought without this
// event.
void WorldMapStoreAdapter::SendAction(const std::string& productId) const {
    const bool isSmall = productId == _settings->SmallPackProductId;
    if (!isSmall && productId != _settings->BigPackProductId) return;
    platform::TalvenorAnalytics::Create("g_screen_action")
        .AddParam("screen", std::string("g_get_more_tickets"))
        .AddParam("action", std::string(isSmall ? "going_to_buy_small_pack" : "going_to_buy_big_pack"))
        .Send();
}

// The store reports products in lists that may hold other purchases, so a list without the pending
// product is ignored. SendResult must come before Finish, which clears the id it reads.
void WorldMapStoreAdapter::OnPurchaseComplete(const platform::ProductList& products) {
    const auto isPending = [this](const auto& product) { return product->ProductId == _pendingProductId; };
    if (!std::ranges::any_of(products, isPending)) return;
    SendResult(true);
    Finish(true);
}

// The store doesn't say whose failure it is. If it was another product's, the pack is still credited when it is paid.
void WorldMapStoreAdapter::OnPurchaseFailed(const platform::JexoStoreErrorMessage& error) {
    if (_pendingProductId.empty()) return;
    SendResult(false);
    Finish(false);
    if (const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>()) {
        app::OpenPurchaseFailedPopup(*windows, error.errorCode, ui::SortingOrders::Dialogs);
    }
}

// Prefers the product's Google Play id and falls back to the game's own id if the product is
// unknown or has none.
void WorldMapStoreAdapter::SendResult(bool isSuccess) const {
    const auto product = _store->GetProductInfo(_pendingProductId);
    const bool hasStoreId = product && !product->GooglePlayProductID.empty();
    app::InAppAnalytics::SendInAppScreenResult(isSuccess, false,
                                               hasStoreId ? product->GooglePlayProductID : _pendingProductId);
}

// Clears the id and takes the callback out before calling it, so the callback may start a new
// purchase. A second Finish finds no callback and does nothing.
void WorldMapStoreAdapter::Finish(bool isPurchased) {
    _pendingProductId.clear();
    if (const auto onResult = std::exchange(_onResult, {})) onResult(isPurchased);
}

}  // namespace vellicor::adapters
