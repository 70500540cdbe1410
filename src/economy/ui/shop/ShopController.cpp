/*
 * Runs the shop window from gathering its offers to buying and leaving. The functions at the end
 * build ShopSettings from ShopOffers::Now and open the window; Open keeps them, OnShow hands them
 * to the view and listens to the wallet until OnHide. The view reports a click by product id
 * alone, and _itemsCache turns that id back into the item to buy. Cards and cache must therefore
 * come from the same offers, and a wallet change updates the coin buttons together with their
 * cached items.
 */
#include "economy/ui/shop/ShopController.h"

#include "core/di/ProjectContext.h"
#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/parts/ShopTools.h"
#include "screens/main/MainWindowController.h"
#include "screens/main/tabs/TabBarClickCommand.h"
#include "screens/win/WinScreenController.h"
#include "ui/SortingOrders.h"
#include "ui/cards/collect/JexoWalletsCollectScreenController.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/transitions/JexoTransition.h"

namespace vellicor::economy {

void ShopController::Open(ShopSettings settings) {
    _settings = std::move(settings);
    // The first OnShow after this uses the offers that came with the settings; later ones fetch
    // them anew.
    _wereOffersShown = false;
    IapEconomyAnalytics::SendScreenDisplay(Id, _settings.Placeholder);
}

// The navigation also returns to the shop without opening it, so the cards are made here, from what is on sale now.
void ShopController::OnShow(bool playAnimation, Action onComplete) {
    IapEconomyController& economy = *Economy().Controller();
    // If the shop is already the current screen, the earlier value is kept. Otherwise Store would
    // be recorded as its own screen beneath, and OnHide would have nowhere to go back to.
    if (app::ScreenManager::CurrentScreen() != app::ScreenType::Store) {
        _screenBeneath = app::ScreenManager::CurrentScreen();
    }
    app::ScreenManager::SetCurrentScreen(app::ScreenType::Store);
    // The cast replaces just the offers; the placeholder, sorting order and popup flag keep what
    // Open was given. On the first show the offers were gathered a moment ago, so they are not
    // built twice.
    if (std::exchange(_wereOffersShown, true)) static_cast<ShopOffers&>(_settings) = ShopOffers::Now();
    CacheItems();
    economy.CurrencyCountChanged.Add(this, &ShopController::OnCurrencyCountChanged);
    _view->Initialize(_settings, economy.GetOrCreateStoreHeader(),
                      WhileAlive(this, &ShopController::RebuildCoinsButtons));
    PurchasingWindowController::OnShow(playAnimation, std::move(onComplete));
}

void ShopController::OnHide(bool playAnimation, Action onComplete) {
    // Pairs with the Add in OnShow. As the shop can be shown repeatedly, a handler left behind
    // would rebuild the buttons once more per change after each visit.
    Economy().Controller()->CurrencyCountChanged.RemoveAll(this);
    // A tab names the next screen itself, but the back key and the done button don't.
    if (app::ScreenManager::CurrentScreen() == app::ScreenType::Store) {
        app::ScreenManager::SetCurrentScreen(_screenBeneath);
    }
    PurchasingWindowController::OnHide(playAnimation, std::move(onComplete));
}

void ShopController::OnSubscribe() {
    _view->Subscribe(WhileAlive(this, &ShopController::OnItemClicked),
                     WhileAlive(this, &ShopController::OnTabBarClicked),
                     WhileAlive(this, &ShopController::OnDoneClicked));
}

// Clearing first drops items that are no longer on sale, so that their ids can't be bought. If two
// items share a product id, the later one wins, with coins after skipits and skipits after
// bundles.
void ShopController::CacheItems() {
    _itemsCache.clear();
    for (const auto& item : _settings.Bundles) _itemsCache[item->ProductId] = item;
    for (const auto& item : _settings.Skipits) _itemsCache[item->ProductId] = item;
    for (const auto& item : _settings.Coins) _itemsCache[item->ProductId] = item;
}

// A pack's price depends on the wallet: it may cost a skipit, or a video when those are gone.
void ShopController::RebuildCoinsButtons() {
    if (!_view) return;  // a win's coins may come as late as the game is closed
    const BalanceSnapshot balance = Economy().Controller()->GetBalanceSnapshot();
    for (const Ref<CoinsShopItemView>& card : _view->GetCoinsItems()) {
        // The item is built again under the same product id, at the price that the new balance
        // gives it. If none comes back, the card keeps its old button and the cache its old item.
        const auto item = Economy().ItemConstructor()->GetContentShopCoinsItem(card->ProductId(), balance);
        if (!item) continue;
        // The cache has to change along with the button, or a click would buy at the price shown
        // before.
        _itemsCache[item->ProductId] = item;
        card->UpdateButton(*item);
    }
}

// ---- Buying ----

void ShopController::OnItemClicked(const std::string& productId) {
    const auto found = _itemsCache.find(productId);
    // An id without an item, or an item that isn't available now, makes the click do nothing.
    if (found == _itemsCache.end() || !Economy().Controller()->IsPurchaseItemAvailable(*found->second)) return;
    // A purchase can change the wallet, and RebuildCoinsButtons then replaces the cache entry.
    // This copy keeps the clicked item alive meanwhile.
    const PurchaseItem::Pointer item = found->second;
    if (Economy().Controller()->IsSoldOut(*item)) return OnPurchaseSuccess(item);  // which removes its card
    Economy().Purchase(item, PurchasePlacement::MainStore,
                       {.Awaiter = this, .OnSuccess = WhileAlive(this, &ShopController::OnPurchaseSuccess)});
    if (const std::string name = GetItemName(*item); !name.empty()) {
        IapEconomyAnalytics::SendScreenAction(Id, "init_purchase", name);
    }
}

// The name is a prefix for the kind plus the amount: three skipits give "skip_it_3", and 500 coins
// give "rewarded_coins_500", "gift_coins_500" or "coins_500" by price type. Packs that cost a
// skipit share the plain "coins_" prefix. Bundles go by their IapId.
std::string ShopController::GetItemName(const PurchaseItem& item) {
    using enum PurchaseItemCurrencyId;
    if (dynamic_cast<const PurchaseItemBundle*>(&item)) return item.IapId;
    if (dynamic_cast<const PurchaseItemSkipits*>(&item))
        return "skip_it_" + std::to_string(item.Content.AmountOf(Skipit));
    if (!dynamic_cast<const PurchaseItemCoins*>(&item)) return {};
    const char* kind = item.PriceType == Rewarded ? "rewarded_coins_"
                       : item.PriceType == Free   ? "gift_coins_"
                                                  : "coins_";
    return kind + std::to_string(item.Content.AmountOf(Coin));
}

// Runs after a purchase and also for a click on a sold-out item. A starter bundle's card is
// hidden, not destroyed, so the view's list stays intact. A coin pack with a cooldown counts down
// to its last purchase plus that many minutes: bought at 10:00 with 30, it is ready at 10:30.
void ShopController::OnPurchaseSuccess(const PurchaseItem::Pointer& item) {
    if (!_view) return;
    if (dynamic_cast<const PurchaseItemBundleStarter*>(item.get())) {
        if (BundleShopItemView* card = _view->GetBundleItem(item->ProductId)) card->GetNode()->SetActive(false);
    } else if (CoinsShopItemView* card = _view->GetCoinsItem(item->ProductId); card && item->Cooldown > 0) {
        card->ShowCooldownTimer(
            Economy().Controller()->GetLastPurchaseTime(item->ProductId).AddMinutes(item->Cooldown));
    }
}

// ---- Leaving ----

void ShopController::OnTabBarClicked(ui::TabBarButtonType button) {
    const screens::TabBarClickCommand command(ProjectContext::GetInstance<app::ScreenManager>(),
                                              app::GalleryScreenType::Store);
    // A command that returns false leaves the player in the shop, so the tab bar is refreshed to
    // match.
    if (!command.Execute(button)) _view->GetTabBar().UpdateButtons();
}

void ShopController::OnDoneClicked() {
    PlayButtonClick();
    OnEscape();
}

// The done button ends up here too. A popup slides back down, the reverse of how OpenStorePopup
// brought it in; a tab goes back without a transition.
void ShopController::OnEscape() {
    const auto slide =
        std::make_shared<ui::JexoTransition>(ui::JexoTransitionType::Back, ui::JexoTransitionDirection::UpToDown);
    _manager->Back(_settings.IsPopup ? slide : nullptr);
}

// ---- Opening ----

ShopOffers ShopOffers::Now() {
    IapEconomyController& economy = *Economy().Controller();
    const PurchaseItemConstructor& items = *Economy().ItemConstructor();
    const DateTime showDate = economy.GetStarterPackShowDate();
    ShopOffers offers;
    offers.Bundles = items.GetContentShopBundles(economy.GetStarterPackRotationIndex(), economy.NeedToShowStarterPack(),
                                                 showDate, economy.StarterPackDurationHours());
    // The balance is passed because pack prices depend on it, and the callback lets the
    // constructor ask for the last purchase of a single product.
    offers.Coins = items.GetContentShopCoins(economy.GetBalanceSnapshot(), [&](const std::string& productId) {
        return economy.GetLastPurchaseTime(productId);
    });
    if (economy.HasSkipitsFeature()) offers.Skipits = items.GetContentShopSkipits();
    return offers;
}

namespace {

// Both ways of opening the shop meet here. It needs at least one bundle and one coin pack; with
// either list empty it reports which one was there and opens nothing. Skipits may be absent, since
// an economy can do without them.
void OpenShop(int sortOrder, ShopScrollTarget scrollTarget, bool isPopup,
              std::shared_ptr<ui::IWindowTransition> transition) {
    const IapEconomyController& economy = *Economy().Controller();
    ui::WindowsManager* windows = economy.WindowsManager();
    if (!windows) return;
    ShopSettings settings{ShopOffers::Now(), scrollTarget, economy.TopScreenId(windows), true,
                          sortOrder,         isPopup,      economy.HasFocusFeature()};
    if (settings.Bundles.empty() || settings.Coins.empty()) {
        return ReportStoreFrontFault(std::string("Store window can't be opened: bundles: ") +
                                     TrueOrFalse(!settings.Bundles.empty()) +
                                     ", coins: " + TrueOrFalse(!settings.Coins.empty()));
    }
    windows->Open<ShopController>(std::move(settings), std::move(transition), isPopup);
}

}  // namespace

void OpenStoreWindow(ShopScrollTarget scrollTarget) {
    OpenShop(ui::SortingOrders::Board, scrollTarget, false, nullptr);
}

void OpenStorePopup(int sortOrder, ShopScrollTarget scrollTarget) {
    OpenShop(
        sortOrder, scrollTarget, true,
        std::make_shared<ui::JexoTransition>(ui::JexoTransitionType::Forward, ui::JexoTransitionDirection::DownToUp));
}

void OpenStoreFromHeader(ShopScrollTarget scrollTarget) {
    const ui::WindowsManager* windows = Economy().Controller()->WindowsManager();
    ui::IWindowController* top = windows ? windows->GetTop() : nullptr;
    // A tap on the header counts only while the top window takes input, which keeps a window in
    // mid-transition from being covered.
    if (!top || !top->IsSubscribed()) return;
    if (dynamic_cast<ui::cards::JexoWalletsCollectScreenController*>(top) || dynamic_cast<ShopController*>(top)) return;
    // The collect screen is about to open over a win, and would lie over the shop.
    const auto* win = dynamic_cast<screens::WinScreenController*>(top);
    if (win && !win->WalletsWidgetPlayed()) return;
    // A purchase that is under way reports back to the top window, so the shop must not cover it
    // until the wait is over.
    if (const auto* awaiter = dynamic_cast<IPurchaseAwaiter*>(top); awaiter && awaiter->IsAwaiting()) return;
    // Over the main window the shop opens as a tab, and over other windows as a popup.
    if (dynamic_cast<screens::MainWindowController*>(top)) return OpenStoreWindow(scrollTarget);
    OpenStorePopup(ui::SortingOrders::Dialogs + 300, scrollTarget);
}

}  // namespace vellicor::economy
