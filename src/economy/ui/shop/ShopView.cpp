/*
 * Builds the shop's cards and runs the window around them while it is shown. Initialize makes the
 * cards from the settings and must come before Subscribe, which reaches only cards that exist, and
 * before ShowLogic, which applies the header order stored by SetSortOrder. ShowLogic then lays out
 * the column, asks the store for prices and starts the cooldown ticks; HideLogic undoes this and
 * destroys the cards. As a tab the shop fades in and out, while as a popup it relies on the
 * window's own transition.
 */
#include "economy/ui/shop/ShopView.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"
#include "economy/ui/cards/PackShopItemViews.h"
#include "economy/ui/parts/ShopTools.h"
#include "engine/Log.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::economy {

namespace {

// Added to the sorting order of the shop itself.
constexpr int AddNavBarSortOrder = 1, AddHeaderSortOrder = 2, AddFadeCanvasSortOrder = 3;
constexpr int AddAwaiterCanvasSortOrder = 1000;

constexpr float CooldownTick = 0.5f;
constexpr float ColumnMargin = 16;
constexpr int CardsInRow = 3;

// Cards of other kinds are passed over, so a bundle isn't returned for a coin pack's id. The first
// match wins.
template <class Card>
Card* FindCard(const std::vector<Ref<ShopItemView>>& cards, const std::string& productId) {
    for (const Ref<ShopItemView>& card : cards) {
        auto* found = dynamic_cast<Card*>(card.Get());
        if (found && found->ProductId() == productId) return found;
    }
    return nullptr;
}

}  // namespace

// ---- Filling ----

void ShopView::Initialize(const ShopSettings& settings, StoreCurrencyHeader* header, Action onCooldownComplete) {
    _header = header;
    _isPopup = settings.IsPopup;
    SetSortOrder(settings);
    _purchaseAwaiter->CancelShow();
    _purchaseAwaiter->Initialize();
    _tabBar->GetNode()->SetActive(!_isPopup);
    _doneButton->GetNode()->SetActive(_isPopup);
    for (const Ref<Node>& object : _skipitObjects) object->SetActive(settings.HasSkipits());

    // A second Initialize without a hide in between would otherwise add its cards after the old
    // ones.
    DestroyCards();
    const std::shared_ptr<Template>& bundleCard = BundleTemplate(settings.HasFocusFeature);
    for (const auto& item : settings.Bundles) {
        AddCard<BundleShopItemView>(bundleCard, _bundlesContent.Get(), [&](auto& card) { card.Initialize(*item); });
    }
    for (size_t place = 0; const auto& item : settings.Skipits) {
        AddCard<SkipitShopItemView>(_skipitPrefab, _skipitsContent->GetNode(), [&](auto& card) {
            card.Initialize(*item);
            // The place moves on only after Initialize has succeeded, so a skipit that fails
            // leaves no gap in the row of pictures.
            card.ShowPicture(place++);
        });
    }
    for (const auto& item : settings.Coins) {
        AddCard<CoinsShopItemView>(_coinsPrefab, _coinsContent->GetNode(), [&](auto& card) {
            // Coin cards are also kept in a list of their own, for the cooldown ticks and for the
            // controller's price updates.
            _coinsItems.emplace_back(&card);
            card.Initialize(*item, onCooldownComplete);
        });
    }
    // Movement left from the last visit is stopped first, or it could carry the list away from the
    // top again.
    _scroll->StopMovement();
    _scroll->Content()->SetAnchoredPosition({});
}

// The layers are stacked relative to the shop: at order 100 the bar gets 101, the header 102, the
// fade 103 and the purchase awaiter 1100, above them all. The header's order is just stored here,
// because ShowLogic claims it once the window is shown.
void ShopView::SetSortOrder(const ShopSettings& settings) {
    _storeCanvas->SetOverrideSorting(settings.OverrideSortOrder);
    if (!settings.OverrideSortOrder) return;
    _storeCanvas->SetSortingOrder(settings.SortOrder);
    _navBarCanvas->SetSortingOrder(settings.SortOrder + AddNavBarSortOrder);
    _headerSortOrder = settings.SortOrder + AddHeaderSortOrder;
    _fadeCanvas->SetSortingOrder(settings.SortOrder + AddFadeCanvasSortOrder);
    _awaiterCanvas->SetSortingOrder(settings.SortOrder + AddAwaiterCanvasSortOrder);
}

const std::shared_ptr<Template>& ShopView::BundleTemplate(bool hasFocusFeature) const {
    if (hasFocusFeature) return _bundlePrefab;
    if (_bundleNoFocusPrefab) return _bundleNoFocusPrefab;
    // A missing prefab is reported, but the bundle still goes on sale with the default card.
    ReportEconomyFault("_bundleNoFocusPrefab",
                       "Bundle shop item without focus is not in the bundle. Using default prefab!",
                       GameHandledReason::no_file);
    return _bundlePrefab;
}

// An offer that the shop's bundle can't show leaves the others on sale.
template <class Card>
void ShopView::AddCard(const std::shared_ptr<Template>& card, Node* parent, const std::function<void(Card&)>& fill) {
    Contain([&] {
        if (!card) throw NoneError(typeid(Card).name());
        Card* added = card->Instantiate<Card>(parent);
        // The card is listed before it is filled, so that DestroyCards also removes one whose
        // filling failed.
        _cards.emplace_back(added);
        fill(*added);
    });
}

void ShopView::DestroyCards() {
    _coinsItems.clear();
    // The list is emptied before the nodes are destroyed, so nothing can find a card that is on
    // its way out.
    for (const Ref<ShopItemView>& card : std::exchange(_cards, {})) card->GetNode()->Destroy();
}

BundleShopItemView* ShopView::GetBundleItem(const std::string& productId) const {
    return FindCard<BundleShopItemView>(_cards, productId);
}

CoinsShopItemView* ShopView::GetCoinsItem(const std::string& productId) const {
    return FindCard<CoinsShopItemView>(_cards, productId);
}

// ---- Layout ----

void ShopView::OnResized() {
    // The column takes the window's width less both margins, up to its maximum: 400 gives 368, and
    // 1000 gives 520 with the default limit. Three cards share what the two gaps leave, so with a
    // spacing of 10 each is (368 - 20) / 3 = 116 wide. Cell heights stay as they are.
    const float width = std::min(GetRectangle()->Size().x - 2 * ColumnMargin, _maxColumnWidth);
    _column->SetPreferredWidth(width);
    for (const Ref<GridLayout>& grid : {_skipitsContent, _coinsContent}) {
        const float cardWidth = (width - (CardsInRow - 1) * grid->Spacing().x) / CardsInRow;
        grid->SetCellSize({cardWidth, grid->CellSize().y});
    }
}

void ShopView::OnLateUpdate() {
    _headerPlate->GetNode()->SetActive(bool(_header));
    if (!_header) return;
    const Rectangle& counters = _header->Counters();
    // The plate is wider than the counters by as much as it is taller. Counters of 200 by 40 on a
    // plate 60 high make it 220 wide. This is worked out on each late update, so the plate follows
    // counters that grow or move.
    _headerPlate->SetWidth(counters.Size().x + _headerPlate->Size().y - counters.Size().y);
    _headerPlate->SetAnchoredPosition({counters.AnchoredPosition().x, _headerPlate->AnchoredPosition().y});
}

// The list ends under the tab bar, below its round corners, or else at the screen's edge.
void ShopView::AdjustViewport() {
    const float unsafeHeight = dynamic_cast<ui::SafeAreaContent&>(*SafeArea()).BottomSafeAreaSize();
    // A negative offset reaches below the safe area: with 34 units of unsafe height the popup's
    // list ends at -34. With a tab bar 120 high, a tab's list ends at 60, halfway up the bar.
    _scroll->GetRectangle()->SetOffsetMin({0, _isPopup ? -unsafeHeight : _tabBar->GetRectangle()->Size().y / 2});
}

// ---- Input ----

void ShopView::Subscribe(ShopItemView::ClickHandler onItemClicked,
                         std::function<void(ui::TabBarButtonType)> onTabBarClicked, Action onDoneClicked) {
    for (const Ref<ShopItemView>& card : _cards) card->Subscribe(onItemClicked);
    if (_isPopup) {
        _doneButton->Subscribe(std::move(onDoneClicked));
    } else {
        _tabBar->Subscribe(std::move(onTabBarClicked), PlayButtonClick);
    }
}

void ShopView::OnUnsubscribe() {
    for (const Ref<ShopItemView>& card : _cards) card->Unsubscribe();
    _tabBar->Unsubscribe();
    _doneButton->UnsubscribeAll();
}

void ShopView::SetPurchaseAwaiterActive(bool isActive) {
    isActive ? _purchaseAwaiter->ShowLoading() : _purchaseAwaiter->HideLoading();
}

// ---- Showing and hiding ----

void ShopView::ShowLogic(Action onComplete) {
    ProjectContext::GetInstance<app::AdsVellicorManager>()->HideBanner();
    const Ref<app::StoreController> store = ProjectContext::GetInstance<app::StoreController>();
    // The handler is added before the load is requested, so that an answer that comes at once
    // isn't missed.
    store->ProductsLoaded.Add(this, &ShopView::OnProductsLoaded);
    _waitForInternet = ProjectContext::GetInstance<net::IInternetStateProvider>()->DoWithInternetAvailable(
        [store] { store->LoadProducts(); });

    // The base gets an empty callback because onComplete must wait until the layout, the header
    // and the ticks below are ready.
    AbstractWindowView::ShowLogic({});
    if (!_isPopup) _tabBar->Show(ui::TabBarButtonType::CustomButton1);
    _fadeAnimation->SetCovered(false);
    OnResized();
    AdjustViewport();
    SafeArea()->Applied.Add(this, &ShopView::AdjustViewport);
    if (_header) _headerClaim = _header->PushSortOrderAll(_headerSortOrder);
    StartRoutine(TickCooldowns());
    Call(onComplete);
}

void ShopView::HideLogic(Action onComplete) {
    // Without this, a load still waiting for the internet could start after the shop has gone.
    ProjectContext::GetInstance<net::IInternetStateProvider>()->Cancel(std::exchange(_waitForInternet, 0));
    ProjectContext::GetInstance<app::StoreController>()->ProductsLoaded.RemoveAll(this);
    SafeArea()->Applied.RemoveAll(this);
    _headerClaim.Back();
    // The ticks stop before the cards go, because TickCooldowns walks through them.
    StopRoutines();
    DestroyCards();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void ShopView::PlayShow(Action showLogic, Action onComplete) {
    // The logic runs first because ShowLogic uncovers the fade; covering it earlier would be
    // undone before the animation began.
    showLogic();
    if (_isPopup) return Call(onComplete);
    _fadeAnimation->SetCovered(true);
    _fadeAnimation->PlayShow(std::move(onComplete));
}

void ShopView::PlayHide(Action hideLogic, Action onComplete) {
    // For a tab this runs when the fade has ended, so the cards aren't seen vanishing. A popup
    // runs it at once.
    auto end = [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        hideLogic();
        Call(onComplete);
    };
    _isPopup ? end() : _fadeAnimation->PlayHide(end);
}

void ShopView::OnProductsLoaded() {
    // Cards can be made before the store knows its prices, and this gives them another try.
    for (const Ref<ShopItemView>& card : _cards) card->TrySetPrice();
}

// The loop has no end of its own; StopRoutines in HideLogic ends it.
Routine ShopView::TickCooldowns() {
    for (;;) {
        co_await Wait(CooldownTick);
        for (const Ref<CoinsShopItemView>& card : _coinsItems) card->Tick();
    }
}

}  // namespace vellicor::economy
