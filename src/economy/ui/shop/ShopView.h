/*
 * Declares the shop's view, which holds the window's fixed parts and the cards made for one visit.
 * The controller calls Initialize with the settings, then Subscribe with its handlers, and looks
 * cards up by product id to change them after a purchase or a wallet change. What a visit takes,
 * such as the header's sorting order and the wait for the internet, is kept in members until
 * HideLogic gives it back.
 */
#pragma once

#include "economy/ui/cards/BundleShopItemView.h"
#include "economy/ui/cards/CoinsShopItemView.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "economy/ui/shop/ShopSettings.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/ScrollView.h"
#include "screens/main/LibraryFadeAnimation.h"
#include "screens/main/tabs/TabBar.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::economy {

// The shop's stall and its sections of cards. The cards exist from Initialize until the view is hidden.
class ShopView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    // Lists the parts and settings that the view is built from. State that Initialize and
    // ShowLogic fill, such as _cards and _headerClaim, is left out.
    static void Describe(auto& fields) {
        using Self = ShopView;
        fields.template Class<Self, ui::AbstractWindowView>();
        fields("bundlesContent", &Self::_bundlesContent);
        fields("bundlePrefab", &Self::_bundlePrefab);
        fields("bundleNoFocusPrefab", &Self::_bundleNoFocusPrefab);
        fields("skipitsContent", &Self::_skipitsContent);
        fields("skipitPrefab", &Self::_skipitPrefab);
        fields("skipitObjects", &Self::_skipitObjects);
        fields("coinsContent", &Self::_coinsContent);
        fields("coinsPrefab", &Self::_coinsPrefab);
        fields("purchaseAwaiter", &Self::_purchaseAwaiter);
        fields("fadeAnimation", &Self::_fadeAnimation);
        fields("storeCanvas", &Self::_storeCanvas);
        fields("awaiterCanvas", &Self::_awaiterCanvas);
        fields("navBarCanvas", &Self::_navBarCanvas);
        fields("fadeCanvas", &Self::_fadeCanvas);
        fields("tabBar", &Self::_tabBar);
        fields("headerPlate", &Self::_headerPlate);
        fields("scroll", &Self::_scroll);
        fields("column", &Self::_column);
        fields("maxColumnWidth", &Self::_maxColumnWidth);
        fields("doneButton", &Self::_doneButton);
    }

    // The header may be null.
    void Initialize(const ShopSettings& settings, StoreCurrencyHeader* header, Action onCooldownComplete);
    using AbstractWindowView::Subscribe;
    // Call it after Initialize, which makes the cards and decides between tab and popup. Just one
    // of the last two handlers is used: the tab bar's for a tab, the done button's for a popup.
    void Subscribe(ShopItemView::ClickHandler onItemClicked, std::function<void(ui::TabBarButtonType)> onTabBarClicked,
                   Action onDoneClicked);

    // These return null if there is no such card.
    BundleShopItemView* GetBundleItem(const std::string& productId) const;
    // The pointer is good until the next Initialize or hide, both of which destroy the cards, so
    // look it up again instead of keeping it.
    CoinsShopItemView* GetCoinsItem(const std::string& productId) const;
    // This is the live list, not a copy; don't hold a loop over it across a call that may
    // initialize or hide the view.
    const std::vector<Ref<CoinsShopItemView>>& GetCoinsItems() const { return _coinsItems; }
    screens::TabBar& GetTabBar() const { return *_tabBar; }
    void SetPurchaseAwaiterActive(bool isActive);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnResized() override;
    void OnLateUpdate() override;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;

private:
    void SetSortOrder(const ShopSettings& settings);
    const std::shared_ptr<Template>& BundleTemplate(bool hasFocusFeature) const;
    template <class Card>
    void AddCard(const std::shared_ptr<Template>& card, Node* parent, const std::function<void(Card&)>& fill);
    void DestroyCards();
    void AdjustViewport();
    void OnProductsLoaded();
    Routine TickCooldowns();

    Ref<Node> _bundlesContent;
    Ref<GridLayout> _skipitsContent, _coinsContent;
    std::shared_ptr<Template> _bundlePrefab, _skipitPrefab, _coinsPrefab;
    std::shared_ptr<Template> _bundleNoFocusPrefab;  // may be missing
    std::vector<Ref<Node>> _skipitObjects;
    Ref<ui::InAppOfferLoading> _purchaseAwaiter;
    Ref<screens::LibraryFadeAnimation> _fadeAnimation;
    Ref<Canvas> _storeCanvas, _awaiterCanvas, _navBarCanvas, _fadeCanvas;
    Ref<screens::TabBar> _tabBar;
    Ref<Rectangle> _headerPlate;  // sets the counters off from the awning
    Ref<ScrollView> _scroll;
    Ref<LayoutElement> _column;
    // Upper limit for the column, which keeps the cards from stretching on wide screens.
    float _maxColumnWidth = 520;
    Ref<ui::JexoButton> _doneButton;

    // Holds the cards of all sections, in the order bundles, skipits, coins. _coinsItems refers to
    // some of the same cards, so both lists are emptied together in DestroyCards.
    std::vector<Ref<ShopItemView>> _cards;
    std::vector<Ref<CoinsShopItemView>> _coinsItems;
    Ref<StoreCurrencyHeader> _header;
    // Taken in ShowLogic if there is a header, and given back in HideLogic so the header returns
    // to its earlier order.
    HeaderClaim _headerClaim;
    // Changes only when the settings override the sorting order; otherwise it keeps its last
    // value.
    int _headerSortOrder = 0;
    bool _isPopup = false;
    // Identifies the pending price load for Cancel, and goes back to 0 when the view is hidden.
    net::IInternetStateProvider::Ticket _waitForInternet = 0;
};

}  // namespace vellicor::economy
