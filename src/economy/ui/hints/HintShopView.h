/*
 * Declares the hint shop's view and the settings that fill it. The settings carry the offers and
 * the look, and the controller passes them to Initialize before the window shows. After that,
 * ShowBundle and UpdateHintSingle replace single offers without rebuilding the row. Subscribe then
 * connects the cards in sight, and the show and hide logic borrows and returns the header's sort
 * order.
 */
#pragma once

#include "economy/resources/ShopBundleGraphicProvider.h"
#include "economy/ui/cards/BundleShopItemView.h"
#include "economy/ui/cards/HintShopSingleItemView.h"
#include "economy/ui/cards/PackShopItemViews.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::economy {

// Every offer may be missing.
struct HintShopSettings {
    std::shared_ptr<PurchaseItemBundleStarter> StarterPack;  // it takes the place of the bundle
    std::shared_ptr<PurchaseItemBundle> Bundle;
    ItemList<PurchaseItemHint> HintsRow;
    std::shared_ptr<PurchaseItemHint> HintSingle;
    std::string Placeholder;  // the screen beneath
    SingleHintShopStyleType StyleType = SingleHintShopStyleType::Default;
    bool OverrideSortOrder = false;
    // Read only if OverrideSortOrder is set.
    int SortOrder = 0;
    // If false, the view uses the bundle card without focus, provided that it has one.
    bool HasFocusFeature = true;
};

// A bundle, a row of hint packs and a single hint, which spring up one after the other over the level.
class HintShopView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    // Names the fields that are filled from outside. No method of this class assigns them, so a
    // new reference needs an entry here too.
    static void Describe(auto& fields) {
        using Self = HintShopView;
        fields.template Class<Self, ui::AbstractWindowView>();
        fields("bundleItem", &Self::_bundleItem);
        fields("bundleNoFocusItem", &Self::_bundleNoFocusItem);
        fields("hintsRowContent", &Self::_hintsRowContent);
        fields("hintItemPrefab", &Self::_hintItemPrefab);
        fields("hintSingleItem", &Self::_hintSingleItem);
        fields("closeButton", &Self::_closeButton);
        fields("closeButtonCanvasGroup", &Self::_closeButtonCanvasGroup);
        fields("closeButtonContainer", &Self::_closeButtonContainer);
        fields("closeButtonGroup", &Self::_closeButtonGroup);
        fields("purchaseAwaiter", &Self::_purchaseAwaiter);
        fields("backgroundCanvasGroup", &Self::_backgroundCanvasGroup);
        fields("storeCanvas", &Self::_storeCanvas);
        fields("awaiterCanvas", &Self::_awaiterCanvas);
    }

    // The header may be null.
    void Initialize(const HintShopSettings& settings, StoreCurrencyHeader* header,
                    std::shared_ptr<ShopBundleGraphicProvider> graphicProvider);
    // Can be called again after Initialize, but before Subscribe, so that the card that appears
    // gets its handler.
    void ShowBundle(const HintShopSettings& settings);
    // Fills the card without switching it on or off, which Initialize does.
    void UpdateHintSingle(const PurchaseItemHint& item);
    using AbstractWindowView::Subscribe;
    // Would hide the overloads of the base class, were it not for the using declaration above.
    void Subscribe(ShopItemView::ClickHandler onItemClicked, Action onCloseClicked);
    void SetPurchaseAwaiterActive(bool isActive);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;

private:
    bool NeedNoFocusBundleItem(bool hasFocusFeature) const;
    std::vector<ShopItemView*> Cards() const;  // those in sight, from the top
    // Takes 1 to show and 0 to hide. It replaces the running animation, and the caller adds the
    // cards to the sequence it returns.
    Sequence::Pointer StartFade(float alpha);
    void OnProductsLoaded();

    Ref<BundleShopItemView> _bundleItem;
    Ref<BundleShopItemView> _bundleNoFocusItem;  // may be missing
    Ref<Node> _hintsRowContent;
    // If null, the row stays empty and the other offers still work.
    std::shared_ptr<Template> _hintItemPrefab;
    Ref<HintShopSingleItemView> _hintSingleItem;
    Ref<ui::JexoButton> _closeButton;
    Ref<CanvasGroup> _closeButtonCanvasGroup, _backgroundCanvasGroup;
    Ref<Rectangle> _closeButtonContainer;  // may be missing
    Ref<Node> _closeButtonGroup;           // may be missing
    Ref<ui::InAppOfferLoading> _purchaseAwaiter;
    Ref<Canvas> _storeCanvas, _awaiterCanvas;

    // Made in Initialize and destroyed in HideLogic, so it is filled only between the two.
    std::vector<Ref<HintShopItemView>> _hintItems;
    // May be null, in which case the single hint's card gets a null style.
    std::shared_ptr<ShopBundleGraphicProvider> _graphicProvider;
    SingleHintShopStyleType _styleType = SingleHintShopStyleType::Default;
    Ref<StoreCurrencyHeader> _header;
    // Held from ShowLogic to HideLogic.
    HeaderClaim _headerClaim;
    int _headerSortOrder = 2;
    // The latest show or hide animation, one at a time. HideLogic resets it to null.
    Sequence::Pointer _animation;
};

}  // namespace vellicor::economy
