/*
 * Carries out one purchase at a time and reports its end through the task that ProcessPurchase
 * returns. The request is kept in _purchase, and the price type picks the way: wallet currencies
 * and free items are settled within the call, while adverts and the store answer through
 * callbacks. Finish empties _purchase and completes the task. A store purchase that the player has
 * left may be replaced by a new one; its product id can then be remembered in Unanswered, and a
 * payment that arrives late is delivered by TryRestore.
 */
#include "economy/purchases/IapEconomyPurchaseHandler.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/analytics/InAppAnalytics.h"
#include "app/store/StoreController.h"
#include "economy/IapEconomyController.h"

namespace vellicor::economy {

namespace {

// Tells the analytics what a currency of the wallet is spent on.
std::string DebitTypeOf(const PurchaseItem& item) {
    using enum PurchaseItemCurrencyId;
    auto gives = [&](PurchaseItemCurrencyId id) { return item.Content.GetCurrencyValue(id) != nullptr; };
    if (item.PriceType == Coin) {
        if (dynamic_cast<const PurchaseItemSkipits*>(&item) || gives(Skipit)) return "skipit";
        if (dynamic_cast<const PurchaseItemHint*>(&item) || gives(Hint)) return "hint";
        if (gives(FocusPass)) return "focus_pass";
    }
    if (item.PriceType == Skipit) return gives(Hint) ? "hint" : gives(Coin) ? "coins" : "";
    return {};
}

bool HasNegativeAmount(const PurchaseItem& item) {
    // A negative price would turn the debit into a gain, and a negative content value would take
    // from the player. The price matters just for wallet currencies, the content for any way of
    // paying.
    return (IsWalletCurrency(item.PriceType) && item.Price < 0) ||
           std::ranges::any_of(item.Content.Items, [](const auto& entry) { return entry.Value < 0; });
}

}  // namespace

IapEconomyPurchaseHandler::IapEconomyPurchaseHandler(Ref<app::StoreController> storeController,
                                                     Ref<IapEconomyController> controller,
                                                     Ref<app::AdsVellicorManager> adsManager,
                                                     Ref<PurchaseItemConstructor> itemConstructor)
    : _storeController(std::move(storeController)),
      _controller(std::move(controller)),
      _adsManager(std::move(adsManager)),
      _itemConstructor(std::move(itemConstructor)) {
    _storeController->PurchaseBegan.Add(this, &IapEconomyPurchaseHandler::OnStorePurchaseBegan);
    _storeController->PurchaseComplete.Add(this, &IapEconomyPurchaseHandler::OnStorePurchaseComplete);
    _storeController->PurchaseFailed.Add(this, &IapEconomyPurchaseHandler::OnStorePurchaseFailed);
}

PurchaseTask::Pointer IapEconomyPurchaseHandler::ProcessPurchase(PurchaseItem::Pointer item,
                                                                 PurchasePlacement placement) {
    auto task = std::make_shared<PurchaseTask>();
    // A new request is refused while another runs, unless that one waits for the store and the
    // player has left it. An advert in progress blocks even if its window was left.
    const bool isBusy = _purchase && !(IsWaitingForStore() && _purchase->Task->WasLeft());
    if (!item || isBusy) {
        task->Complete({item, {{item ? "Purchase already in progress" : "Item is null"}}});
        return task;
    }
    // From here on left is null or an abandoned store purchase. The new one must be in _purchase
    // before a branch starts, since the branches read it there and may finish it at once.
    const std::shared_ptr<Purchase> left =
        std::exchange(_purchase, std::make_shared<Purchase>(Purchase{item, placement, task}));
    if (left && !left->MayHaveFailed) {
        // If A is left for B and B for C, then B carries A, and C carries A and B, so a failure
        // can be weighed against the purchases that still have no answer.
        _purchase->Unanswered = left->Unanswered;
        _purchase->Unanswered.push_back(left->Item->IapId);
    }
    if (HasNegativeAmount(*item)) {
        const std::string message = "Negative amount in " + item->ProductId;
        ReportEconomyFault(item->ProductId, message);
        Fail(message);
    } else if (IsWalletCurrency(item->PriceType)) {
        ProcessVirtualPurchase();
    } else if (item->PriceType == PurchaseItemCurrencyId::InApp) {
        PurchaseForInApp();
    } else if (item->PriceType == PurchaseItemCurrencyId::Free) {
        PurchaseForFree();
    } else if (item->PriceType == PurchaseItemCurrencyId::Rewarded) {
        PurchaseForReward();
    } else {
        Fail("Unknown price type");
    }
    // A wallet or free item has ended by now and emptied _purchase, so the left one returns to its
    // place.
    if (!_purchase) _purchase = left;  // the store may still answer it
    return task;
}

void IapEconomyPurchaseHandler::Finish(std::optional<IapEconomyPurchaseErrorMessage> error) {
    // Emptied before Complete runs, so that a listener can start the next purchase from within it
    // without being refused as busy.
    const std::shared_ptr<Purchase> purchase = std::exchange(_purchase, nullptr);
    purchase->Task->Complete({purchase->Item, std::move(error)});
}

// ---- The wallet, gifts and videos ----

void IapEconomyPurchaseHandler::ProcessVirtualPurchase() {
    const PurchaseItem& item = *_purchase->Item;
    if (_controller->GetCurrency(item.PriceType) < item.Price) {
        return Fail("Not enough currency " + EnumName(item.PriceType));
    }
    _controller->ApplyPurchaseReward(item, {.Placement = _purchase->Placement,
                                            .Debit = PurchaseItemCurrencyValue{item.PriceType, item.Price},
                                            .DebitType = DebitTypeOf(item)});
    Finish();
}

void IapEconomyPurchaseHandler::PurchaseForFree() {
    if (!_controller->IsPurchaseItemAvailable(*_purchase->Item)) return Fail("Not available yet (cooldown)");
    _controller->ApplyPurchaseReward(*_purchase->Item, {.Placement = _purchase->Placement});
    Finish();
}

void IapEconomyPurchaseHandler::PurchaseForReward() {
    using namespace ui::cards;
    const PurchaseItem::Pointer item = _purchase->Item;
    if (item->RewardedPlacement.empty()) {
        const std::string message = "Rewarded placement for " + item->ProductId + " is null or empty";
        ReportEconomyFault(item->ProductId, message);
        return Fail(message);
    }
    auto onState = [this, purchase = _purchase](RewardedState state, int, const IFallbackData*,
                                                const RewardedAdditionalData* data) {
        // Compares the purchase itself and not its item, as the same item may be bought again: a
        // late callback of an older advert must not settle the newer purchase.
        if (_purchase != purchase) return;
        // The reward is saved while the advert still shows, since that is when players quit the game.
        if (state == RewardedState::CompletedAd && !std::exchange(purchase->IsRewardApplied, true)) {
            const char* reason = data && data->IsFreeAfter ? "no_fill" : "ad";
            _controller->ApplyPurchaseReward(*purchase->Item, {.Placement = purchase->Placement, .Reason = reason});
        }
        if (state != RewardedState::FinallyDone && state != RewardedState::Error) return;
        // A reward that was granted stands: even an Error that follows CompletedAd ends as a
        // success.
        if (purchase->IsRewardApplied) return Finish();
        Fail(state == RewardedState::Error ? "Rewarded ad error" : "Ad not completed");
    };
    _adsManager->ShowRewarded(item->RewardedPlacement, WhileAlive(this, onState));
}

// ---- Real money ----

void IapEconomyPurchaseHandler::PurchaseForInApp() {
    const std::shared_ptr<Purchase> purchase = _purchase;
    const bool hasStarted = _storeController->BuyProduct(purchase->Item->IapId);
    // The store may answer inside BuyProduct and so end the purchase. The comparison keeps this
    // line from failing one that is already settled.
    if (!hasStarted && _purchase == purchase) Fail("Failed to start store purchase");
}

bool IapEconomyPurchaseHandler::IsWaitingForStore() const {
    return _purchase && _purchase->Item->PriceType == PurchaseItemCurrencyId::InApp;
}

bool IapEconomyPurchaseHandler::IsWaitingForProduct(const std::string& productId) const {
    return IsWaitingForStore() && _purchase->Item->IapId == productId;
}

bool IapEconomyPurchaseHandler::TryRestore(const app::PaidPurchase& purchase) {
    // An order that was delivered before is reported as handled first, so that its repetition
    // can't use up the purchase awaited now.
    if (_controller->WasOrderDelivered(purchase.OrderId)) return true;
    if (IsWaitingForProduct(purchase.ProductId)) {
        DeliverAwaitedProduct(purchase.OrderId);
        return true;
    }
    // This product has its answer now, so a later failure can't be blamed on it.
    if (_purchase) std::erase(_purchase->Unanswered, purchase.ProductId);
    const PurchaseItem::Pointer item = _itemConstructor->GetItemOfProduct(purchase.ProductId);
    if (!item) return false;
    _controller->ApplyPurchaseReward(*item, {.OrderId = purchase.OrderId});
    _controller->UpdateCurrencyHeaderValue(PurchaseItemCurrencyId::Coin);
    _controller->UpdateCurrencyHeaderValue(PurchaseItemCurrencyId::Skipit);
    return true;
}

// Another feature sells something, and the store doesn't say whose purchase has failed. One that the player has left takes
// no failure any more; if it is paid after all, it is delivered like any late one.
void IapEconomyPurchaseHandler::OnStorePurchaseBegan(const std::shared_ptr<platform::ProductInfo>&) {
    if (IsWaitingForStore() && _purchase->Task->WasLeft()) _purchase = nullptr;
}

// Consumables have passed TryRestore by now. If one of them is still awaited, this message has repeated an older order.
void IapEconomyPurchaseHandler::OnStorePurchaseComplete(const platform::ProductList& products) {
    for (const auto& product : products) {
        const bool isConsumable = product->StoreProductType == platform::StoreProductType::Consumable;
        // The wait is checked anew for each product, because a delivery empties _purchase and a
        // second entry for the same product must not deliver again.
        if (!isConsumable && IsWaitingForProduct(product->ProductId)) DeliverAwaitedProduct({});
    }
}

void IapEconomyPurchaseHandler::DeliverAwaitedProduct(const std::string& orderId) {
    // The analytics and the reward both read _purchase, so they come before Finish empties it.
    SendInAppResult(true);
    _controller->ApplyPurchaseReward(*_purchase->Item, {.Placement = _purchase->Placement, .OrderId = orderId});
    Finish();
}

// The store doesn't say which purchase has failed. The player can only cancel the newest. Any other failure may be that of
// one before it that has no answer yet, so the newest goes on, but its window no longer waits for it.
void IapEconomyPurchaseHandler::OnStorePurchaseFailed(const platform::JexoStoreErrorMessage& error) {
    if (!IsWaitingForStore()) return;
    const bool isCancelled = error.errorCode == platform::JexoStoreErrorMessage::CancelledByPlayerCode;
    // Say A was left without an answer and B is awaited. A first failure that is no cancellation
    // empties B's list and releases its window, but B stays; a second one finds the list empty and
    // fails B.
    if (!isCancelled && !std::exchange(_purchase->Unanswered, {}).empty()) {
        _purchase->MayHaveFailed = true;
        return _purchase->Task->ReleaseAwaiter();
    }
    SendInAppResult(false);
    Finish(IapEconomyPurchaseErrorMessage{error.errorDescription, error.errorCode});
}

void IapEconomyPurchaseHandler::SendInAppResult(bool isSuccess) const {
    const std::string& iapId = _purchase->Item->IapId;
    const auto product = _storeController->GetProductInfo(iapId);
    // The item's own id stands in when the store has no such product or no Google Play id for it.
    const bool hasStoreId = product && !product->GooglePlayProductID.empty();
    app::InAppAnalytics::SendInAppScreenResult(isSuccess, false, hasStoreId ? product->GooglePlayProductID : iapId);
}

}  // namespace vellicor::economy
