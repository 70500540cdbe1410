#pragma once

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "economy/ui/parts/PurchasingWindowController.h"
#include "economy/ui/parts/ShopTools.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/CloseWindow.h"

// The small popups that sell one thing for coins, at the moment when the player lacks it.
namespace vellicor::economy {

struct QuickPurchaseSettings {
    economy::PurchaseItem::Pointer PurchaseItem;
    Action OnComplete;        // after the popup has gone, with or without a purchase
    std::string Placeholder;  // the screen beneath
};

// Each popup derives a class of its own from this one, since windows find their templates by the view's class.
class QuickPurchasePopupView : public ui::AbstractWindowView {
public:
    static constexpr int HeaderOrder = ui::SortingOrders::Deck + 6;  // just over the popup
    static constexpr int ShopOrder = ui::SortingOrders::Pointers;    // of the shop that a failure leads to

    static void Describe(auto& fields) {
        using Self = QuickPurchasePopupView;
        fields.template Class<Self, ui::AbstractWindowView>();
        fields("countText", &Self::_countText);
        fields("priceText", &Self::_priceText);
        fields("purchaseButton", &Self::_purchaseButton);
        fields("closeButton", &Self::_closeButton);
    }

    void Initialize(int count, int price, StoreCurrencyHeader* header);  // the header may be null
    void OnSubscribe(Action onPurchaseClick, Action onClose);

protected:
    virtual int SkipitCounterOrder() const { return HeaderOrder; }

    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;

private:
    Ref<Text> _countText, _priceText;
    Ref<ui::JexoButton> _purchaseButton, _closeButton;
    Ref<StoreCurrencyHeader> _header;
    HeaderClaim _headerClaim;
};

// A derived class only adds the screen's id.
template <class View, PurchaseItemCurrencyId Goods, PurchasePlacement Placement>
class QuickPurchasePopupController : public PurchasingWindowController<View>, public ui::IOpen<QuickPurchaseSettings> {
public:
    void Open(QuickPurchaseSettings settings) override {
        _settings = std::move(settings);
        const PurchaseItem& item = *_settings.PurchaseItem;
        this->_view->Initialize(item.Content.AmountOf(Goods), item.Price,
                                Economy().Controller()->GetOrCreateStoreHeader());
        IapEconomyAnalytics::SendScreenDisplay(this->ScreenId(), _settings.Placeholder);
    }

protected:
    void OnSubscribe() override {
        this->_view->OnSubscribe(WhileAlive(this, [this] { OnPurchaseClick(); }),
                                 WhileAlive(this, [this] { OnClose(); }));
    }

    void OnHide(bool playAnimation, Action onComplete) override {
        Action completion = this->IsStillOpen() ? Action() : std::exchange(_settings.OnComplete, {});
        PurchasingWindowController<View>::OnHide(playAnimation, [onComplete = std::move(onComplete), completion] {
            Call(onComplete);
            Call(completion);
        });
    }

private:
    void OnPurchaseClick() {
        Economy().Purchase(
            _settings.PurchaseItem, Placement,
            {.Awaiter = this,
             .OnSuccess = WhileAlive(this, [this](const PurchaseItem::Pointer&) { OnPurchaseSuccess(); }),
             .OnFailure = WhileAlive(this, [this](const IapEconomyPurchaseErrorMessage&) { OnPurchaseFailed(); })});
    }

    void OnPurchaseSuccess() {
        OnClose();
        IapEconomyAnalytics::SendScreenAction(this->ScreenId(), "purchase_with_coins");
    }

    // Most likely the player lacks coins. The popup stays open beneath the shop.
    void OnPurchaseFailed() {
        OpenStorePopup(QuickPurchasePopupView::ShopOrder, ShopScrollTarget::Coins);
        IapEconomyAnalytics::SendScreenAction(this->ScreenId(), "purchase_with_coins", {}, {}, "redirect");
    }

    void OnClose() {
        if (this->_manager) ui::CloseWindow(*this->_manager, this);
    }

    QuickPurchaseSettings _settings;
};

}  // namespace vellicor::economy
