/*
 * Gathers the hint offers from the economy, shows them in a popup and turns a click on a card into
 * a purchase. OpenHintShopWindow builds the settings, Open keeps them, OnShow fills the view from
 * them and OnSubscribe attaches the handlers. A click brings only a product id, which FindItem
 * looks up in the kept settings, so these have to match what the view displays. Whatever replaces
 * an offer therefore changes the settings first and then the view.
 */
#include "economy/ui/hints/HintShopController.h"

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/EconomyWindows.h"
#include "economy/ui/parts/ShopTools.h"
#include "ui/windows/core/CloseWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

void HintShopController::Open(HintShopSettings settings) {
    _settings = std::move(settings);
    IapEconomyAnalytics::SendScreenDisplay(ScreenId(), _settings.Placeholder);
}

void HintShopController::OnShow(bool playAnimation, Action onComplete) {
    IapEconomyController& economy = *Economy().Controller();
    // Lasts until OnHide removes it, so that balance changes refresh the single hint only between
    // the two calls.
    economy.CurrencyCountChanged.Add(this, &HintShopController::OnCurrencyCountChanged);
    _view->Initialize(_settings, economy.GetOrCreateStoreHeader(), economy.GraphicProvider());
    PurchasingWindowController::OnShow(playAnimation, std::move(onComplete));
}

void HintShopController::OnHide(bool playAnimation, Action onComplete) {
    Economy().Controller()->CurrencyCountChanged.RemoveAll(this);
    PurchasingWindowController::OnHide(playAnimation, std::move(onComplete));
}

void HintShopController::OnSubscribe() {
    // The starter pack may have been bought in the shop that the header opens over this popup.
    if (_settings.StarterPack && Economy().Controller()->WasPurchasedStarterPack()) {
        // With the pack cleared, ShowBundle falls back on the ordinary bundle, or hides both
        // bundle cards if there is none. This has to precede the view's Subscribe, which gives
        // handlers only to the cards in sight at that moment.
        _settings.StarterPack = nullptr;
        _view->ShowBundle(_settings);
    }
    _view->Subscribe(WhileAlive(this, &HintShopController::OnItemClicked), WhileAlive(this, [this] {
                         PlayButtonClick();
                         Close();
                     }));
}

void HintShopController::Close() {
    if (_manager) ui::CloseWindow(*_manager, this);
}

void HintShopController::RefreshHintSingle() {
    auto single =
        Economy().ItemConstructor()->GetContentHintShopHintSingle(Economy().Controller()->GetBalanceSnapshot());
    // Without a new offer the old one stays, both in the settings and on the card.
    if (!single || !_view) return;
    _settings.HintSingle = std::move(single);
    _view->UpdateHintSingle(*_settings.HintSingle);
}

PurchaseItem::Pointer HintShopController::FindItem(const std::string& productId) const {
    // Missing offers enter this list as null, which is why the search tests each pointer before it
    // reads the id. If two offers share an id, the first in this order wins, with the row last.
    ItemList<PurchaseItem> offers{_settings.StarterPack, _settings.Bundle, _settings.HintSingle};
    offers.insert(offers.end(), _settings.HintsRow.begin(), _settings.HintsRow.end());
    const auto found =
        std::ranges::find_if(offers, [&](const auto& offer) { return offer && offer->ProductId == productId; });
    return found == offers.end() ? nullptr : *found;
}

void HintShopController::OnItemClicked(const std::string& productId) {
    const PurchaseItem::Pointer item = FindItem(productId);
    if (!item) return;
    if (Economy().Controller()->IsSoldOut(*item)) return Close();  // its hints have arrived
    // There is no failure handler, so a failed purchase doesn't close the popup from here. The
    // local pointer keeps the item alive for the analytics below even if a balance change replaces
    // the single hint in the settings meanwhile.
    Economy().Purchase(
        item, PurchasePlacement::HintStore,
        {.Awaiter = this, .OnSuccess = WhileAlive(this, [this](const PurchaseItem::Pointer&) { Close(); })});
    SendActionAnalytics(*item);
}

void HintShopController::SendActionAnalytics(const PurchaseItem& item) const {
    using enum PurchaseItemCurrencyId;
    // Bundles are told apart by class before the price type is looked at, and are reported by
    // their store id instead of a number of hints.
    if (dynamic_cast<const PurchaseItemBundle*>(&item)) {
        return IapEconomyAnalytics::SendScreenAction(ScreenId(), "init_purchase", item.IapId);
    }
    constexpr std::pair<PurchaseItemCurrencyId, const char*> Actions[] = {
        {InApp, "init_purchase"}, {Coin, "use_coins"}, {Skipit, "use_skipit"}, {Rewarded, "use_rewarded"}};
    // A pack of 5 hints priced in coins sends "use_coins" with "hints_5". A price type that isn't
    // in the table sends nothing.
    for (const auto& [priceType, action] : Actions) {
        if (priceType != item.PriceType) continue;
        IapEconomyAnalytics::SendScreenAction(ScreenId(), action,
                                              "hints_" + std::to_string(item.Content.AmountOf(Hint, 1)));
    }
}

void OpenHintShopWindow(int sortOrder) {
    IapEconomyController& economy = *Economy().Controller();
    ui::WindowsManager* windows = economy.WindowsManager();
    if (!windows) return;
    const PurchaseItemConstructor& items = *Economy().ItemConstructor();
    // The bundle is fetched even when there is a starter pack, so that OnSubscribe has something
    // to fall back on. The placeholder is read before the window opens, and so names the screen
    // beneath rather than this popup.
    HintShopSettings settings{.StarterPack = economy.NeedToShowStarterPack() ? economy.GetStarterPack() : nullptr,
                              .Bundle = economy.IsFeatureEnabled() ? items.GetContentHintShopBundle() : nullptr,
                              .HintsRow = items.GetContentHintShopHintsRow(),
                              .HintSingle = items.GetContentHintShopHintSingle(economy.GetBalanceSnapshot()),
                              .Placeholder = economy.TopScreenId(windows),
                              .StyleType = economy.HintsShopNewDesign() ? SingleHintShopStyleType::PurpleNewDesign
                                                                        : SingleHintShopStyleType::Default,
                              .OverrideSortOrder = true,
                              .SortOrder = sortOrder,
                              .HasFocusFeature = economy.HasFocusFeature()};
    windows->Open<HintShopController>(std::move(settings), true);
}

}  // namespace vellicor::economy
