/*
 * Builds the offers for an event, opens the window on them and turns a finished video or a payment
 * into tickets. A tap carries an Attempt, and while one is stored in _attempt further taps are
 * ignored. A video credits its tickets in the reward callback. A pack is credited only in
 * TryDeliver, so the result of a purchase just ends the attempt and updates the window. The window
 * and the attempt are held separately, and either can be there without the other.
 */
#include "liveops/events/worldmap/store/WorldMapTicketsStore.h"

#include <fmt/format.h>

#include "engagement/rewarded/RewardedManager.h"
#include "liveops/events/worldmap/WorldMapController.h"
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsController.h"
#include "liveops/events/worldmap/ui/WorldMapUi.h"

namespace vellicor::worldmap {

namespace {

using OfferKind = WorldMapTicketsOfferKind;

void ReportStoreFault(const WorldMapEvent& event, const events::AnalyticsWord& reason, const std::string& subject,
                      const std::string& what) {
    event.Info().ReportFailure("tickets_store", reason, subject, fmt::format("ev_{} {}", event.EventId(), what));
}

std::string SubjectOf(const WorldMapTicketsOffer& offer) {
    // A video has no product id, so the key of its reward stands in for it in reports. WatchVideo
    // asks for the reward by the same key.
    return offer.IsRewarded() ? WorldMapType().Type.Rewarded.Key : offer.ProductId;
}

bool HasTickets(const WorldMapEvent& event, const WorldMapTicketsOffer& offer) {
    // A zero amount is reported as well as refused: BuildOffers leaves the offer out, and
    // TryDeliver doesn't credit it.
    if (offer.Tickets == 0)
        ReportStoreFault(event, events::ExceptionReason::invalid_value, SubjectOf(offer), "0 tickets");
    return offer.Tickets > 0;
}

bool TakesRestoredPacks(const WorldMapEvent& event) {
    // The balance is checked here because PacksOf reads it without a check.
    return event.Balance() && event.IsAccruable() && !event.IsTimeOver();
}

// The event may have ended between the tap and the result.
bool CanAccrue(const WorldMapEvent& event, const WorldMapTicketsOffer& offer) {
    if (event.IsAccruable()) return true;
    ReportStoreFault(event, LogicErrorReason, SubjectOf(offer),
                     EnumName(event.Meta().GeneralState) + (event.IsTerminated() ? " terminated" : ""));
    return false;
}

// Returns false if the disk refuses the tickets: the payment is then offered again, and known by its order. One without
// an order counts as done, or its tickets would be credited again.
bool CreditPack(WorldMapEvent& event, const WorldMapTicketsOffer& pack, const std::string& orderId) {
    event.AddTickets(pack.Tickets, TicketSource::inapp, orderId);
    return event.IsSaved() || orderId.empty();
}

std::vector<WorldMapTicketsOffer> PacksOf(const WorldMapEvent& event) {
    const WorldMapSettingsScriptable& settings = event.WorldMap().Settings();
    std::vector<WorldMapTicketsOffer> packs = {
        {OfferKind::SmallPack, settings.SmallPackProductId, event.Balance()->TicketsSmallPack},
        {OfferKind::BigPack, settings.BigPackProductId, event.Balance()->TicketsBigPack}};
    // A pack without a product id in the settings is not on sale.
    std::erase_if(packs, [](const WorldMapTicketsOffer& pack) { return pack.ProductId.empty(); });
    return packs;
}

}  // namespace

// ---- The window ----

void WorldMapTicketsStore::Show(WorldMapEvent& event, const std::string& placement) {
    if (!event.Balance()) return;
    // Closes an earlier window before _window is overwritten below.
    Close();
    std::vector<WorldMapTicketsOffer> offers = BuildOffers(event);
    if (offers.empty()) return ReportStoreFault(event, events::ExceptionReason::invalid_value, "offers", "no offers");
    for (WorldMapTicketsOffer& offer : offers) {
        // Each action holds the event and a copy of its offer, so it doesn't depend on the list
        // that is moved into the window. The copy is made before OnClick is set, so the action
        // doesn't contain itself.
        offer.OnClick = WhileAlive(this, [this, attempt = Attempt{Shared(&event), offer}] { OnOfferClick(attempt); });
    }
    _window = _controller.Ui().OpenTicketsStore({.Ev = Shared(&event),
                                                 .Placement = placement,
                                                 .Offers = std::move(offers),
                                                 .Adapter = _adapter,
                                                 .OnCloseClick = WhileAlive(this, &WorldMapTicketsStore::Close),
                                                 .OnGiveUp = WhileAlive(this, &WorldMapTicketsStore::GiveUpPurchase)});
    // An attempt begun in an earlier window may still be running, so the new window shows the
    // overlay at once.
    if (_window && IsPurchasing()) _window->OnPurchaseStarted();
}

void WorldMapTicketsStore::Close() {
    // _window is emptied before the window closes, so a call that comes back here meanwhile finds
    // nothing to do.
    if (const auto window = std::exchange(_window, nullptr)) window->Close();
}

std::vector<WorldMapTicketsOffer> WorldMapTicketsStore::BuildOffers(const WorldMapEvent& event) const {
    std::vector<WorldMapTicketsOffer> offers;
    if (_isRewardedEnabled && _controller.Setup().RewardedManager) {
        offers.push_back({.Kind = OfferKind::Video, .Tickets = event.Balance()->TicketsPerRewarded});
    }
    // Without an adapter no pack is offered, which is why the window can then be given a null one.
    if (_adapter) std::ranges::copy(PacksOf(event), std::back_inserter(offers));
    std::erase_if(offers, [&](const WorldMapTicketsOffer& offer) { return !HasTickets(event, offer); });
    return offers;
}

// ---- Videos and purchases ----

void WorldMapTicketsStore::OnOfferClick(Attempt attempt) {
    if (IsPurchasing()) return;
    attempt.Offer.IsRewarded() ? WatchVideo(attempt) : BuyPack(attempt);
}

void WorldMapTicketsStore::WatchVideo(const Attempt& attempt) {
    using enum engagement::RewardedState;
    if (!_isRewardedEnabled) return;
    _attempt = attempt;
    const std::string key = SubjectOf(attempt.Offer);
    // The callback holds the store and its own copy of the attempt, so both last until the video
    // is over. It hears several states, and the shared flag carries the outcome from one to the
    // next: CompletedAd and then FinallyDone ends with true, FinallyDone alone with false.
    auto onState = [self = Shared(this), attempt, key, isAccrued = std::make_shared<bool>()](
                       engagement::RewardedState state, int, const IFallbackData* fallback, const auto*) {
        WorldMapEvent& event = *attempt.Ev;
        if (state == CompletedAd && CanAccrue(event, attempt.Offer)) {
            *isAccrued = true;
            event.AddTickets(attempt.Offer.Tickets, TicketSource::rewarded);
        }
        if (state == Error) {
            event.Info().ReportFailure("tickets_store", events::ExceptionReason::invalid_value, key,
                                       fallback ? fallback->ToString() : "");
        }
        if (state == FinallyDone || state == Error) self->EndAttempt(*isAccrued);
    };
    const events::SortingOverride popups = _controller.Ui().SortingOfPopups(*attempt.Ev);
    // Places the video's own windows one step above the popups: an override of 40 becomes 41.
    // Without an override the index is 0.
    _controller.Setup().RewardedManager->GetReward(key, static_cast<int>(attempt.Offer.Tickets), onState,
                                                   popups.IsOverride, popups.IsOverride ? popups.Index + 1 : 0,
                                                   nullptr);
}

void WorldMapTicketsStore::BuyPack(const Attempt& attempt) {
    // An event that can't take tickets, or is about to end, begins no purchase. The player goes to
    // the start screen instead.
    if (!attempt.Ev->IsAccruable() || attempt.Ev->IsTerminationNear()) {
        Close();
        return _controller.Ui().OpenStartScreen();
    }
    // The attempt and the overlay are set before the purchase begins, because its result may come
    // back at once, and EndAttempt and OnPurchaseFinished both depend on them.
    _attempt = attempt;
    if (_window) _window->OnPurchaseStarted();
    _adapter->Purchase(attempt.Offer.ProductId, WhileAlive(this, &WorldMapTicketsStore::EndAttempt));
}

// A window that was opened in the meantime waits for this too.
void WorldMapTicketsStore::EndAttempt(bool hasSucceeded) {
    // Cleared before anything else, so new taps are possible again even if no window is open. A
    // result that finds no attempt changes nothing.
    const std::optional<Attempt> attempt = std::exchange(_attempt, {});
    if (!_window || !attempt) return;
    if (hasSucceeded) attempt->Ev->PlaySound(Sounds::WorldMapTickets);
    // Success closes the window once the overlay is gone. An empty action leaves it open for
    // another try.
    _window->OnPurchaseFinished(hasSucceeded ? Action(WhileAlive(this, &WorldMapTicketsStore::Close)) : Action());
}

// The device's store may never answer. If the player has paid after all, the pack is credited like any late one.
void WorldMapTicketsStore::GiveUpPurchase() {
    // Clearing the attempt also means that TryDeliver no longer ties a later payment to this
    // event, but looks through the controller's events.
    _attempt = {};
    if (_adapter) _adapter->ForgetPurchase();
}

// ---- Payments ----

bool WorldMapTicketsStore::IsPack(const std::string& productId) const {
    const WorldMapSettingsScriptable& settings = _controller.Settings();
    // The empty id is ruled out first, since it would equal a pack whose id is not set.
    return !productId.empty() && (productId == settings.SmallPackProductId || productId == settings.BigPackProductId);
}

void WorldMapTicketsStore::AskForPaidPacks(const WorldMapEvent& event) {
    if (!TakesRestoredPacks(event)) return;
    // A failure to restore is reported here and doesn't reach the caller.
    try {
        event.WorldMap().RestoreReady();
    } catch (const std::exception& error) {
        ReportStoreFault(event, LogicErrorReason, "RestoreReady", error.what());
    }
}

bool WorldMapTicketsStore::TryDeliver(const std::string& productId, const std::string& orderId) {
    // The running attempt comes first, so the player gets the amount shown on the tile, for the
    // event in which it was tapped. If that event can't take tickets any more, the search below
    // goes on.
    if (_attempt && _attempt->Offer.ProductId == productId && CanAccrue(*_attempt->Ev, _attempt->Offer)) {
        return CreditPack(*_attempt->Ev, _attempt->Offer, orderId);
    }
    for (const std::shared_ptr<WorldMapEvent>& event : _controller.Events()) {
        // Events that can't take packs are passed over, and the order of the controller's list
        // decides between the others.
        if (!TakesRestoredPacks(*event)) continue;
        const std::vector<WorldMapTicketsOffer> packs = PacksOf(*event);
        const auto pack = std::ranges::find(packs, productId, &WorldMapTicketsOffer::ProductId);
        // Only the first suitable event is tried. If it doesn't sell this product, or gives 0
        // tickets for it, the payment is refused and not offered to the next event.
        if (pack == packs.end() || !HasTickets(*event, *pack)) return false;
        return CreditPack(*event, *pack, orderId);
    }
    return false;
}

}  // namespace vellicor::worldmap
