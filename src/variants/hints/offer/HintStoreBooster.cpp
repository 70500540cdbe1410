/*
 * Carries a choice in the offer window through to its result. ShowStore wires each tile either to
 * the video of the next booster or to a purchase in the store, and the answers come back later
 * through OnRewardedState, OnPackDelivered or OnPurchaseFailed. The window may be gone by then, so
 * these test _window before they use it. _purchasingOffer is set while a purchase waits for its
 * answer, and the video flags decide whether the window closes at once or only after the reward
 * popup.
 */
#include "variants/hints/offer/HintStoreBooster.h"

#include "app/analytics/InAppAnalytics.h"
#include "app/popups/PurchaseFailedPopup.h"
#include "core/di/ProjectContext.h"
#include "engagement/rewarded/RewardedPopupVc.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/ui/LineLayout.h"
#include "game/hints/HintBooster.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "ui/SortingOrders.h"
#include "ui/windows/core/CloseWindow.h"
#include "ui/windows/core/WindowsManager.h"
#include "variants/hints/offer/HintStoreAnalytics.h"

namespace vellicor::variants {

HintStoreBooster::HintStoreBooster(const game::HintBoosterData& data, HintOfferController& controller,
                                   std::shared_ptr<Booster> next)
    : StoreBoosterBase(data, std::move(next)),
      _view(data.View),
      _windows(data.WindowsManager),
      _controller(&controller) {
    // Stays subscribed for the booster's whole life, not just during a purchase, so that late
    // payments refresh the button too.
    _controller->PackDelivered.Add(this, &HintStoreBooster::OnPackDelivered);
}

void HintStoreBooster::Dispose() {
    if (_windows) _windows->WindowClosed.RemoveAll(this);
    if (_controller) {
        _controller->PackDelivered.RemoveAll(this);
        // Clears Buyer as well, so the controller no longer names a booster that has been disposed
        // of.
        if (_purchasingOffer) EndPurchase();
    }
    _window = nullptr;
    StoreBoosterBase::Dispose();
}

// ---- The window ----

void HintStoreBooster::ShowStore() {
    const game::GameWindowViewAbObjects& objects = *_view->AbObjectsContainer();
    // The layout is held by a Ref and tested on each call, since the game screen may go before the
    // animation ends.
    auto enableLayout = [layout = Ref(objects.HintLayoutGroup())](bool isEnabled) {
        if (layout) layout->SetEnabled(isEnabled);
    };
    HintOfferWindowSettings settings{
        .Store = &_controller->Store(),
        .HintOffers = _controller->GetHintOffers(),
        .UpdateHintView = WhileAlive(this, &HintStoreBooster::UpdateHintButton),
        .OnCloseClick = WhileAlive(this, &HintStoreBooster::CloseStore),
        .HintPositionCenter = objects.HintPositionCenter(),
        .HintView = _view->HintView(),
        .HintButtonPosition = objects.HintButtonPosition(),
        .OnBeforeAnimation = [enableLayout] { enableLayout(false); },
        .OnAfterAnimation = [enableLayout] { enableLayout(true); },
    };
    for (HintOfferData& offer : settings.HintOffers) {
        // The offer is copied because the settings are moved into the window below. The copy is
        // taken before OnClick is assigned, so the callback does not hold itself. While a video is
        // running, clicks do nothing, so no purchase can start beside it.
        offer.OnClick = WhileAlive(this, [this, offer] {
            if (_isWatchingVideo) return;
            offer.RewardedItem ? WatchVideo() : Buy(offer);
        });
    }

    // Removed first, so that opening the store again does not subscribe twice.
    _windows->WindowClosed.RemoveAll(this);
    _windows->WindowClosed.Add(this, &HintStoreBooster::OnWindowClosed);
    Contain([&] {
        auto* opened = _windows->Open<HintOfferWindowController>(std::move(settings), true);
        // A window of another type gives null here and counts as not opened.
        _window = dynamic_cast<HintOfferWindowController*>(opened);
    });
    if (!_window) OnStopped();  // the level takes no piece until then
}

// Takes _window out first, so a repeated call finds null and only refreshes the button, and
// OnStopped is not reported twice for one window. The subscription goes before CloseWindow, so
// OnWindowClosed does not hear of this closing.
void HintStoreBooster::CloseStore() {
    const Ref<HintOfferWindowController> window = std::exchange(_window, nullptr);
    // The player may have closed the window in the moment before the video began.
    if (!window) return UpdateHintButton();
    _windows->WindowClosed.RemoveAll(this);
    _isRewardedPopupOpen = false;
    OnStopped();
    ui::CloseWindow(*_windows, window.Get());
}

void HintStoreBooster::UpdateHintButton() {
    if (_view) _view->UpdateHintButton();
}

// ---- A video ----

void HintStoreBooster::WatchVideo() {
    // If the next booster is no HintBooster, the click does nothing, and the flag stays false so
    // that the tiles still answer.
    auto* hints = dynamic_cast<game::HintBooster*>(Next());
    if (!hints) return;
    _isWatchingVideo = true;
    _isRewardApplied = false;
    hints->ShowRewarded(WhileAlive(
        this, [this](app::RewardedState state, int, const app::RewardedAdditionalData&) { OnRewardedState(state); }));
}

// A reward closes the store by one of two ways. If the popup is still open at FinallyDone, the
// closing is left to OnWindowClosed; otherwise it happens here. Whichever comes first sets
// _isRewardApplied back to false, so the other does nothing. An Error without a completed video
// leaves the store open for another choice.
void HintStoreBooster::OnRewardedState(app::RewardedState state) {
    using enum app::RewardedState;
    if (state == PopupShown) {
        // Without the store window there is no popup to wait for, because CloseStore has ended the
        // subscription to closings.
        _isRewardedPopupOpen = _window != nullptr;
    } else if (state == CompletedAd) {
        _isRewardApplied = true;
        if (_window) _window->SetPurchasedCount(game::HintBooster::RewardedAmount());
    } else if (state == FinallyDone || state == Error) {
        _isWatchingVideo = false;
        if (!_isRewardedPopupOpen && std::exchange(_isRewardApplied, false)) CloseStore();
    }
}

void HintStoreBooster::OnWindowClosed(ui::IWindowController* window) {
    // Closings of other windows arrive here too and are passed over.
    if (!_isRewardedPopupOpen || !dynamic_cast<engagement::RewardedPopupVc*>(window)) return;
    _isRewardedPopupOpen = false;
    // The manager takes no request while it is still closing the popup.
    if (std::exchange(_isRewardApplied, false))
        App().GetMainThread().Post(WhileAlive(this, &HintStoreBooster::CloseStore));
}

// ---- A pack ----

void HintStoreBooster::Buy(const HintOfferData& offer) {
    if (_purchasingOffer) EndPurchase();  // the player has left it without an answer
    // The offer, the buyer and the failure handler have to be in place before BuyProduct, since
    // the answer may come inside that call.
    _purchasingOffer = offer;
    _controller->Buyer = this;
    _controller->Store().PurchaseFailed.Add(this, &HintStoreBooster::OnPurchaseFailed);
    const bool isAccepted = _controller->Store().BuyProduct(offer.OfferId);
    if (!_purchasingOffer) return;  // it has failed inside the call
    // A request that the store does not accept ends quietly, without a popup or a report.
    if (!isAccepted) {
        EndPurchase();
        return;
    }
    _window->OnPurchaseStarted();
    HintStoreAnalytics::SendAction(offer.AnalyticsId);
}

// Needs a purchase under way, as the optional is read without a test. OnPurchaseFailed can rely on
// this because its subscription lasts only from Buy to here.
HintOfferData HintStoreBooster::EndPurchase() {
    _controller->Buyer = nullptr;
    _controller->Store().PurchaseFailed.RemoveAll(this);
    return *std::exchange(_purchasingOffer, std::nullopt);
}

void HintStoreBooster::OnPackDelivered(const std::string& productId) {
    if (!_purchasingOffer || _purchasingOffer->OfferId != productId) return UpdateHintButton();  // a late payment
    const HintOfferData offer = EndPurchase();
    ReportPurchase(offer, true);
    if (!_window) return UpdateHintButton();
    // Set before the loading is hidden, since the callback that follows leaves the window.
    _window->SetPurchasedCount(offer.Count);
    _window->OnPurchaseFinished(WhileAlive(_window, &HintOfferWindowController::OnBack));
}

// The failure is reported even if the window has gone. The popup waits until the loading is
// hidden, and _window is tested again because it may have closed meanwhile.
void HintStoreBooster::OnPurchaseFailed(const platform::JexoStoreErrorMessage& error) {
    ReportPurchase(EndPurchase(), false);
    if (!_window) return;
    _window->OnPurchaseFinished(WhileAlive(this, [this, code = error.errorCode] {
        if (_window) app::OpenPurchaseFailedPopup(*_windows, code, ui::SortingOrders::Dialogs);
    }));
}

void HintStoreBooster::ReportPurchase(const HintOfferData& offer, bool isSuccess) const {
    // The product may be unknown or have no store id; the offer's own id is then reported instead.
    const auto product = _controller->Store().GetProductInfo(offer.OfferId);
    const bool hasStoreId = product && !product->StoreId().empty();
    app::InAppAnalytics::SendInAppScreenResult(isSuccess, false, hasStoreId ? product->StoreId() : offer.OfferId);
}

}  // namespace vellicor::variants
