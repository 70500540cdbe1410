/*
 * Ties one window controller to two interchangeable layouts of the starter pack window. The
 * controller is a template over its view, and the base view carries everything the layouts share,
 * leaving OnContentInitialized as the place where they may differ. Settings enter through Open,
 * and the callback inside them leaves through AnswerAsClosed. Await and Release both go through
 * SetAwaiting, and IsAwaiting combines that state with whether the window is on screen.
 */
#pragma once

#include "economy/prices/PriceButtons.h"
#include "economy/purchases/PurchaseTask.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "economy/ui/parts/ShopBooster.h"
#include "engine/ui/LayoutElement.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::economy {

struct StarterPackPopupSettings {
    std::string Placeholder;  // the screen beneath
    std::shared_ptr<PurchaseItemBundleStarter> StarterPack;
    // AnswerAsClosed moves it out, so it is empty once the answer has been given.
    Action OnClose;
};

// Shows what the starter pack holds, its price and how long it is on offer. A view serves one opening.
class StarterPackPopupViewBase : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        using Self = StarterPackPopupViewBase;
        // The template keyword is required because the type of fields is deduced, so the compiler
        // cannot know that Class is a template.
        fields.template Class<Self, AbstractWindowView>();
        fields("emptySpaces", &Self::_emptySpaces);
        fields("buyButton", &Self::_buyButton);
        fields("closeButton", &Self::_closeButton);
        fields("itemProvider", &Self::_itemProvider);
        fields("timer", &Self::_timer);
        fields("coinsText", &Self::_coinsText);
        fields("moreBadge", &Self::_moreBadge);
        fields("moreBadgeText", &Self::_moreBadgeText);
        fields("contentParent", &Self::_contentParent);
        fields("priceButton", &Self::_priceButton);
        fields("loader", &Self::_loader);
    }

    using AbstractWindowView::Init;
    // The using declaration above keeps the inherited Init overloads callable, since declaring
    // another Init here would hide them.
    void Init(const std::shared_ptr<PurchaseItemBundleStarter>& starterPack, StoreCurrencyHeader* header);
    void OnSubscribe(Action onBuyClick, Action onCloseClick);
    void TrySetPrice() { _priceButton->TrySetPrice(); }
    void ShowLoading(bool isActive) { isActive ? _loader->ShowLoading() : _loader->HideLoading(); }

protected:
    // Does nothing by default, so a layout without special items need not override it.
    virtual void OnContentInitialized() {}
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;
    void OnUnload() override { _priceButton->UnInitialize(); }

private:
    void SetMoreBadge(int count);
    void InitContent(const PurchaseItemRewardData& content);
    void AdjustForSmallDevices();

    std::vector<Ref<LayoutElement>> _emptySpaces;
    Ref<ui::JexoButton> _buyButton, _closeButton;
    std::shared_ptr<ShopBoosterProvider> _itemProvider;
    Ref<ui::Countdown> _timer;
    Ref<Text> _coinsText, _moreBadgeText;
    Ref<Node> _moreBadge, _contentParent;
    Ref<PriceButtonAutomatic> _priceButton;
    Ref<ui::InAppOfferLoading> _loader;
    Ref<StoreCurrencyHeader> _header;
    HeaderClaim _claim;
};

// Adds nothing to the base. It exists as a separate type so that the controller template can be
// instantiated for this layout.
class StarterPackPopupView : public StarterPackPopupViewBase {
public:
    static void Describe(auto& fields) { fields.template Class<StarterPackPopupView, StarterPackPopupViewBase>(); }
};

// Without focus passes the row of contents has room for the coins, at its end.
class StarterPackPopupNoFocusView : public StarterPackPopupViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<StarterPackPopupNoFocusView, StarterPackPopupViewBase>();
        fields("coinsItem", &StarterPackPopupNoFocusView::_coinsItem);
    }

protected:
    // The last place holds among the siblings present at the time of the call, so this belongs
    // after the row has been filled.
    void OnContentInitialized() override { _coinsItem->SetAsLastSibling(); }

private:
    Ref<Node> _coinsItem;
};

template <class View>
class StarterPackPopupControllerBase : public ui::AbstractWindowController<View>,
                                       public ui::IOpen<StarterPackPopupSettings>,
                                       public ui::IOwesAnswer,
                                       public IPurchaseAwaiter {
public:
    // Both controller aliases return this same id, so it does not tell the two layouts apart.
    std::string ScreenId() const override { return "starter_pack_popup"; }
    void Open(StarterPackPopupSettings settings) override;
    // The callback is taken out of the settings before it runs. A second call, even one made from
    // inside the callback, finds an empty action and cannot answer twice.
    void AnswerAsClosed() override { Call(std::exchange(_settings.OnClose, {})); }

    // A window that is no longer shown does not count as awaiting, even if Release has not come
    // yet. The base depends on the template parameter, so IsShown is found only through this.
    bool IsAwaiting() const override { return _isAwaiting && this->IsShown(); }
    void Await() override { SetAwaiting(true); }
    void Release() override { SetAwaiting(false); }

protected:
    void OnSubscribe() override;

private:
    void SetAwaiting(bool isAwaiting);
    void OnBuyClick();
    void OnClose();

    StarterPackPopupSettings _settings;
    bool _isAwaiting = false, _isClosing = false;
};

using StarterPackPopupController = StarterPackPopupControllerBase<StarterPackPopupView>;
using StarterPackPopupNoFocusController = StarterPackPopupControllerBase<StarterPackPopupNoFocusView>;

}  // namespace vellicor::economy
