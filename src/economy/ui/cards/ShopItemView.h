#pragma once

#include "economy/prices/PriceButtons.h"
#include "screens/common/PriceButtonConfigurator.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::economy {

// The base of the offer cards. A card shows an item and reports a press with its product id; buying is left to the
// window.
class ShopItemView : public Component {
public:
    using ClickHandler = std::function<void(const std::string& productId)>;

    static void Describe(auto& fields) {
        fields.template Class<ShopItemView, Component>();
        fields("mainButton", &ShopItemView::_mainButton);
        fields("priceButtonConfigurator", &ShopItemView::_priceButtonConfigurator);
        fields("priceButtonView", &ShopItemView::_priceButtonView);
    }

    const std::string& ProductId() const { return _item.ProductId; }

    void Subscribe(ClickHandler onClicked);
    void Unsubscribe();

    // Shows the store's price, or a spinner while that is unknown. Only items that cost real money have one.
    void TrySetPrice();

protected:
    void Initialize(const PurchaseItem& data) { _item = data; }
    void InitializePriceButton();

    static void ShowBadge(Node& badge, Text& label, bool isShown, std::string text);
    static std::string InSmallPrint(const std::string& text);

    Ref<PriceButtonView> _priceButtonView;  // may be missing

private:
    void OnClicked();

    Ref<ui::JexoButton> _mainButton;
    Ref<screens::PriceButtonConfigurator> _priceButtonConfigurator;  // may be missing
    PurchaseItem _item;
    ClickHandler _onClicked;
};

}  // namespace vellicor::economy
