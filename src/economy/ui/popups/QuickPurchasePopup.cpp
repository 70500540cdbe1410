/*
 * Shows the count and price of one offer, passes on the clicks and lifts the store header while
 * the popup is open. Initialize must come before ShowLogic, which claims the header's order if
 * there is a header.
 */
#include "economy/ui/popups/QuickPurchasePopup.h"

namespace vellicor::economy {

void QuickPurchasePopupView::Initialize(int count, int price, StoreCurrencyHeader* header) {
    _header = header;
    _countText->SetText("+" + std::to_string(count));
    _priceText->SetText(LabelText("get_for_price", price));
}

void QuickPurchasePopupView::OnSubscribe(Action onPurchaseClick, Action onClose) {
    _purchaseButton->Subscribe([onPurchaseClick = std::move(onPurchaseClick)] {
        PlayButtonClick();
        Call(onPurchaseClick);
    });
    _closeButton->Subscribe([this, onClose = std::move(onClose)] {
        PlayButtonClick();
        // Gives the header back at the click, before the window closes. HideLogic does so again,
        // for popups that close another way, such as after a purchase.
        _headerClaim.Back();
        Call(onClose);
    });
}

void QuickPurchasePopupView::OnUnsubscribe() {
    _purchaseButton->UnsubscribeAll();
    _closeButton->UnsubscribeAll();
}

void QuickPurchasePopupView::ShowLogic(Action onComplete) {
    if (_header) _headerClaim = _header->PushSortOrders(HeaderOrder, SkipitCounterOrder());
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

void QuickPurchasePopupView::HideLogic(Action onComplete) {
    _headerClaim.Back();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

}  // namespace vellicor::economy
