/*
 * Shows a price on a button, or a spinner until the store has one. PriceButtonAutomatic tries at
 * once, again when the internet is available and again when the products it asked for have loaded;
 * these paths all meet in TrySetPrice. Initialize has to come before TrySetPrice, which uses the
 * store and the item without a check.
 */
#include "economy/prices/PriceButtons.h"

#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"

namespace vellicor::economy {

bool MustAwaitPrice(const PurchaseItem& item) {
    const bool costsMoney = item.PriceType == PurchaseItemCurrencyId::InApp;
    return costsMoney && item.GetInAppPrice().empty() && net::InternetStateProvider::HasInternet();
}

void PriceButtonView::SetColors(const Color& shadowFirstColor, const Color& shadowSecondColor,
                                const Color& highlightColor) {
    if (_shadowImageFirst) _shadowImageFirst->SetColor(shadowFirstColor);
    if (_shadowImageSecond) _shadowImageSecond->SetColor(shadowSecondColor);
    if (_highlightImage) _highlightImage->SetColor(highlightColor);
}

void PriceButtonView::SetLoading() {
    // Label and spinner take turns, so with either of them missing the button stays as it is.
    if (!_priceLabel || !_preLoader) return;
    _priceLabel->GetNode()->SetActive(false);
    _preLoader->SetActive(true);
}

void PriceButtonView::SetPrice(const std::string& price) {
    if (!_priceLabel || !_preLoader) return;
    _preLoader->SetActive(false);
    _priceLabel->SetText(price);
    _priceLabel->GetNode()->SetActive(true);
}

void PriceButtonAutomatic::Initialize(PurchaseItem::Pointer purchaseItem) {
    // A reused button first drops its earlier subscription and ticket, or the old wait would call
    // it as well.
    UnInitialize();
    _purchaseItem = std::move(purchaseItem);
    _store = ProjectContext::GetInstance<app::StoreController>();
    _internetState = ProjectContext::GetInstance<net::IInternetStateProvider>();
    _waitForInternet = _internetState->DoWithInternetAvailable(WhileAlive(this, &PriceButtonAutomatic::TrySetPrice));
    TrySetPrice();
}

void PriceButtonAutomatic::UnInitialize() {
    if (_store) _store->ProductsLoaded.RemoveAll(this);
    if (_internetState) _internetState->Cancel(std::exchange(_waitForInternet, 0));
}

void PriceButtonAutomatic::TrySetPrice() {
    _store->ProductsLoaded.RemoveAll(this);
    const std::string price = _purchaseItem->GetInAppPrice();
    if (!price.empty()) return SetPrice(price);
    // Subscribes before the load starts, so that an answer raised inside the call isn't missed.
    // The removal above keeps it to one subscription however often this runs.
    _store->ProductsLoaded.Add(this, &PriceButtonAutomatic::TrySetPrice);
    SetLoading();
    _store->LoadProducts();
}

}  // namespace vellicor::economy
