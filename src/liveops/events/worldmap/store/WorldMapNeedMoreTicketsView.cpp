/*
 * Shows a tile for each offer and refreshes the prices while the popup takes touches. Open chooses
 * the tiles, and OnSubscribe then listens for products and asks for them to be loaded.
 * Unsubscribing or destroying the view ends both the listening and the wait for the internet.
 */
#include "liveops/events/worldmap/store/WorldMapNeedMoreTicketsView.h"

#include "engine/drawing/Canvas.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap {

void WorldMapNeedMoreTicketsView::Open(const WorldMapNeedMoreTicketsData& data) {
    _adapter = data.Adapter;
    if (Canvas* canvas = Get<Canvas>()) data.Sorting.ApplyTo(*canvas);
    events::BindToEvent(*GetNode(), data.Ev->Info().Id, data.Ev->EventId());
    Loading->Initialize();

    _activeOffers.clear();
    // Hides the tiles of an earlier opening, since the loop below only turns tiles on.
    for (const auto& tile : _ticketsOffers) tile->GetNode()->SetActive(false);
    for (const WorldMapTicketsOffer& offer : data.Offers) {
        // The kind is the tile's index: Video is 0, SmallPack 1 and BigPack 2. With only two tiles
        // in the template, a BigPack is skipped.
        const auto index = static_cast<size_t>(offer.Kind);
        if (index >= _ticketsOffers.size()) continue;
        _ticketsOffers[index]->GetNode()->SetActive(true);
        _activeOffers.emplace_back(_ticketsOffers[index])->Initialize(offer, _adapter, *data.Ev);
    }
}

void WorldMapNeedMoreTicketsView::OnSubscribe(Action onClose) {
    _closeButton->Clicked.AddCall(this, std::move(onClose));
    for (const auto& tile : _activeOffers) tile->Subscribe();
    if (!_adapter) return;
    ShowPrices();  // they may have come while the popup appeared
    _adapter->ProductsLoaded.Add(this, &WorldMapNeedMoreTicketsView::ShowPrices);
    _internetWait = _adapter->DoWithInternetAvailable(WhileAlive(this, [this] { _adapter->LoadProducts(); }));
}

void WorldMapNeedMoreTicketsView::OnUnsubscribe() {
    _closeButton->Clicked.RemoveAll(this);
    for (const auto& tile : _activeOffers) tile->Unsubscribe();
    StopWaitingForPrices();
}

void WorldMapNeedMoreTicketsView::OnDestroyed() {
    StopWaitingForPrices();
    AbstractWindowView::OnDestroyed();
}

void WorldMapNeedMoreTicketsView::StopWaitingForPrices() {
    if (!_adapter) return;
    _adapter->ProductsLoaded.RemoveAll(this);
    // The exchange forgets the wait, so a second call, from OnDestroyed after OnUnsubscribe,
    // doesn't cancel the same one again.
    _adapter->CancelWaitInternet(std::exchange(_internetWait, 0));
}

void WorldMapNeedMoreTicketsView::ShowPrices() {
    for (const auto& tile : _activeOffers) tile->TrySetPrice();
}

}  // namespace vellicor::worldmap
