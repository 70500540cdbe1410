/*
 * Holds what the offer cards share: the stored item, the press handler and the store price. A
 * press either asks for the price again or passes the product id to the handler.
 */
#include "economy/ui/cards/ShopItemView.h"

#include "economy/ui/parts/ShopTools.h"

namespace vellicor::economy {

void ShopItemView::Subscribe(ClickHandler onClicked) {
    // Clearing first keeps a second call from leaving two subscriptions on the button, which would
    // report one press twice.
    Unsubscribe();
    _onClicked = std::move(onClicked);
    _mainButton->Subscribe(this, &ShopItemView::OnClicked);
}

void ShopItemView::Unsubscribe() {
    _onClicked = nullptr;
    _mainButton->UnsubscribeAll();
}

void ShopItemView::OnClicked() {
    PlayButtonClick();
    // While the price must be awaited, a press only tries to show it again and the handler is not
    // called.
    if (MustAwaitPrice(_item)) return TrySetPrice();
    // The purchase unsubscribes this card and may give it another item.
    if (const ClickHandler onClicked = _onClicked) onClicked(std::string(ProductId()));
}

void ShopItemView::InitializePriceButton() {
    if (_priceButtonConfigurator) _priceButtonConfigurator->Initialize();
    TrySetPrice();
}

void ShopItemView::TrySetPrice() {
    if (_item.PriceType != PurchaseItemCurrencyId::InApp || !_priceButtonView) return;
    const std::string price = _item.GetInAppPrice();
    // An empty string means that the price is not known yet. The size is updated only on the path
    // below, after a real price is set.
    if (price.empty()) return _priceButtonView->SetLoading();
    _priceButtonView->SetPrice(price);
    if (_priceButtonConfigurator) _priceButtonConfigurator->UpdateSize();
}

void ShopItemView::ShowBadge(Node& badge, Text& label, bool isShown, std::string text) {
    badge.SetActive(isShown);
    label.SetText(std::move(text));
}

std::string ShopItemView::InSmallPrint(const std::string& text) {
    return "<size=11><line-height=11>" + text + "</line-height></size>";
}

}  // namespace vellicor::economy
