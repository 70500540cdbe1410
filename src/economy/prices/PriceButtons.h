#pragma once

#include "economy/purchases/PurchaseItem.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "net/http/InternetStateProvider.h"

namespace vellicor::app {
class StoreController;
}

namespace vellicor::economy {

// Returns true if a press must not buy the item yet: nobody pays without seeing the price. Offline the press goes on, so
// that the player is told what is wrong.
bool MustAwaitPrice(const PurchaseItem& item);

// Shows a button's price, or a spinner in its place. Every part may be missing. A LoaderRotationAnimation on the spinner
// turns it while it is active.
class PriceButtonView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PriceButtonView, Component>();
        fields("shadowImageFirst", &PriceButtonView::_shadowImageFirst);
        fields("shadowImageSecond", &PriceButtonView::_shadowImageSecond);
        fields("highlightImage", &PriceButtonView::_highlightImage);
        fields("priceLabel", &PriceButtonView::_priceLabel);
        fields("preLoader", &PriceButtonView::_preLoader);
    }

    void SetColors(const Color& shadowFirstColor, const Color& shadowSecondColor, const Color& highlightColor);
    void SetLoading();
    void SetPrice(const std::string& price);

private:
    Ref<Image> _shadowImageFirst, _shadowImageSecond, _highlightImage;
    Ref<Text> _priceLabel;
    Ref<Node> _preLoader;
};

// A price button that fetches the store's price of an item by itself, and spins until it has it.
class PriceButtonAutomatic : public PriceButtonView {
public:
    static void Describe(auto& fields) { fields.template Class<PriceButtonAutomatic, PriceButtonView>(); }

    void Initialize(PurchaseItem::Pointer purchaseItem);
    void UnInitialize();
    void TrySetPrice();

private:
    PurchaseItem::Pointer _purchaseItem;
    Ref<app::StoreController> _store;
    Ref<net::IInternetStateProvider> _internetState;
    net::IInternetStateProvider::Ticket _waitForInternet = 0;
};

}  // namespace vellicor::economy
