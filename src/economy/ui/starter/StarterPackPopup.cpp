/*
 * Shows the starter pack in a popup of its own and sells it. OpenStarterPackPopup starts the
 * offer, picks the view with or without the focus feature, and passes the pack and the closing
 * callback in the settings. Open fills the view, a click on the buy button starts the purchase,
 * and success leads to OnClose, as do the close button and the escape key. Two flags guard this
 * path: _isAwaiting blocks clicks during a purchase, and _isClosing lets the closing steps run
 * once.
 */
#include "economy/ui/starter/StarterPackPopup.h"

#include "economy/IapEconomyAnalytics.h"
#include "economy/ui/parts/ShopTools.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/CloseWindow.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {

// ---- The view ----

void StarterPackPopupViewBase::Init(const std::shared_ptr<PurchaseItemBundleStarter>& starterPack,
                                    StoreCurrencyHeader* header) {
    _header = header;
    SetMoreBadge(starterPack->MoreLabelCount);
    InitContent(starterPack->Content);
    // This hook runs after the boosters have been added, so a derived view can rely on them being
    // in place.
    OnContentInitialized();
    _loader->Initialize();
    _timer->StartTimer(starterPack->EndDate(), ui::CountdownEnd::Zeros);
    _priceButton->Initialize(starterPack);
    AdjustForSmallDevices();
}

void StarterPackPopupViewBase::SetMoreBadge(int count) {
    // A count of zero or less hides the badge.
    _moreBadge->SetActive(count > 0);
    _moreBadgeText->SetText(LabelText("iap_more_badge_starter_pack", count));
}

void StarterPackPopupViewBase::InitContent(const PurchaseItemRewardData& content) {
    _coinsText->SetText(GroupedNumber(content.AmountOf(PurchaseItemCurrencyId::Coin)));
    for (const auto [id, amount] : content.Items) {
        // Coins have a text of their own above, so a booster for them would show them twice.
        // Another item without a prefab is left out of the picture, though it still belongs to the
        // pack.
        if (id == PurchaseItemCurrencyId::Coin) continue;
        if (const auto booster = _itemProvider->GetItemPrefab(id)) {
            booster->Instantiate<ShopBooster>(_contentParent.Get())->SetValue(amount);
        }
    }
}

// On screens up to 700 high the empty spaces shrink to half, for example from 40 to 20, which
// makes room without touching the content itself.
void StarterPackPopupViewBase::AdjustForSmallDevices() {
    constexpr float SmallScreenHeight = 700;
    if (GetRectangle()->Size().y > SmallScreenHeight) return;
    for (const Ref<LayoutElement>& space : _emptySpaces) {
        space->SetMinHeight(space->MinHeight() / 2);
        space->SetPreferredHeight(space->PreferredHeight() / 2);
    }
}

void StarterPackPopupViewBase::OnSubscribe(Action onBuyClick, Action onCloseClick) {
    _buyButton->Subscribe(WithClickSound(std::move(onBuyClick)));
    _closeButton->Subscribe(WithClickSound(std::move(onCloseClick)));
}

void StarterPackPopupViewBase::OnUnsubscribe() {
    _buyButton->UnsubscribeAll();
    _closeButton->UnsubscribeAll();
}

void StarterPackPopupViewBase::ShowLogic(Action onComplete) {
    // The header is raised above the popup while it is shown, so the wallet stays visible.
    // HideLogic gives the order back.
    if (_header) _claim = _header->PushSortOrderAll(ui::SortingOrders::Deck + 2);
    AbstractWindowView::ShowLogic(std::move(onComplete));
}

void StarterPackPopupViewBase::HideLogic(Action onComplete) {
    _claim.Back();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

// ---- The controller ----

template <class View>
void StarterPackPopupControllerBase<View>::Open(StarterPackPopupSettings settings) {
    _settings = std::move(settings);
    // Both flags start afresh, or a popup opened again after a purchase would ignore its buy
    // button.
    _isAwaiting = _isClosing = false;
    this->_view->Init(_settings.StarterPack, Economy().Controller()->GetOrCreateStoreHeader());
    IapEconomyAnalytics::SendScreenDisplay(ScreenId(), _settings.Placeholder);
}

template <class View>
void StarterPackPopupControllerBase<View>::OnSubscribe() {
    const Action close = WhileAlive(this, &StarterPackPopupControllerBase::OnClose);
    this->_manager->SetOnEscape(close);
    this->_view->OnSubscribe(WhileAlive(this, &StarterPackPopupControllerBase::OnBuyClick), close);
    // The pack may have been bought by the time input comes back to this popup, and then there is
    // nothing left to offer.
    if (Economy().Controller()->WasPurchasedStarterPack()) OnClose();
}

template <class View>
void StarterPackPopupControllerBase<View>::SetAwaiting(bool isAwaiting) {
    // The flag is set even when the view is gone, since OnBuyClick depends on it and not on the
    // loader.
    _isAwaiting = isAwaiting;
    if (this->_view) this->_view->ShowLoading(isAwaiting);
}

template <class View>
void StarterPackPopupControllerBase<View>::OnBuyClick() {
    constexpr const char* HoursLeftByRotation[] = {"24h", "16h", "8h"};
    if (_isAwaiting || _isClosing) return;
    // A pack that is sold out closes the popup instead of starting a second purchase.
    if (Economy().Controller()->IsSoldOut(*_settings.StarterPack)) return OnClose();
    // While the store's price is still unknown, the click asks for it again and buys nothing.
    if (MustAwaitPrice(*_settings.StarterPack)) return this->_view->TrySetPrice();
    // The rotation index must be from 0 to 2, as it picks from the three labels above: 1 gives
    // "16h". A further rotation needs a label of its own.
    const char* mode = HoursLeftByRotation[Economy().Controller()->GetStarterPackRotationIndex()];
    auto onSuccess = WhileAlive(this, [this](const PurchaseItem::Pointer&) { OnClose(); });
    Economy().Purchase(_settings.StarterPack, PurchasePlacement::StarterPack,
                       {.Awaiter = this, .OnSuccess = onSuccess});
    IapEconomyAnalytics::SendScreenAction(ScreenId(), "init_purchase", {}, mode);
}

// After a purchase this runs twice: when the popup is on top again, and when the animation reports its end.
template <class View>
void StarterPackPopupControllerBase<View>::OnClose() {
    if (this->_manager) ui::CloseWindow(*this->_manager, this);
    // Closing the window may be asked for again, but the analytics and the callback below must
    // happen once per opening.
    if (std::exchange(_isClosing, true)) return;
    IapEconomyAnalytics::SendScreenAction(ScreenId(), "close");
    // The callback is taken out of the settings before it runs, so it can't be called again and
    // what it holds is released afterwards.
    Call(std::exchange(_settings.OnClose, {}));
}

// The template's methods are defined in this source file, so each view needs its instantiation
// here; without one, a new view's controller would fail to link.
template class StarterPackPopupControllerBase<StarterPackPopupView>;
template class StarterPackPopupControllerBase<StarterPackPopupNoFocusView>;

// ---- Opening ----

screens::ModulesPopupResult IapEconomyController::OpenStarterPackPopup(ui::IWindowsManager& windowsManager,
                                                                       Action onClosed) {
    // Set before the checks, so the session counts as having had its popup even when none could be
    // opened.
    _wasShownStarterPackThisSession = true;
    if (!WindowsManager() || !GetStarterPack()) return {};
    // The offer is started before the settings are made, so that they take the pack as it stands
    // afterwards.
    StartStarterPackOffer();
    StarterPackPopupSettings settings{TopScreenId(&windowsManager), GetStarterPack(), std::move(onClosed)};
    // The view without focus is used only if the feature is off and that view can be found; in
    // other cases the default opens. The order of the test matters, because looking for the view
    // reports a fault when it is missing.
    const auto* popup = !HasFocusFeature() && HasStarterPackNoFocusWindow()
                            ? windowsManager.Open<StarterPackPopupNoFocusController>(std::move(settings), true)
                            : windowsManager.Open<StarterPackPopupController>(std::move(settings), true);
    if (!popup) return {};  // the bundle lacks it
    return {.Shown = true, .CanShowCrossPromo = false};
}

bool IapEconomyController::HasStarterPackNoFocusWindow() const {
    const ClassInfo& view = ClassOf<StarterPackPopupNoFocusView>();
    if (_resources && _resources->UiSceneSettings->GetView(view, false, ui::JexoScreenOrientation::Portrait))
        return true;
    ReportEconomyFault(view.name, "Starter pack window without focus is not in the bundle. Using default window!",
                       GameHandledReason::no_file);
    return false;
}

}  // namespace vellicor::economy
