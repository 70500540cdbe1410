#pragma once

#include "liveops/events/ui/EventUiSettings.h"
#include "liveops/events/worldmap/store/WorldMapTicketsOfferView.h"
#include "ui/controls/InAppOfferLoading.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::worldmap {

struct WorldMapNeedMoreTicketsData {
    std::shared_ptr<WorldMapEvent> Ev;
    std::string Placement;
    std::vector<WorldMapTicketsOffer> Offers;
    std::shared_ptr<IWorldMapPurchasesAdapter> Adapter;  // may be null if no pack is offered
    Action OnCloseClick;                                 // also if anything but the store has closed the window
    Action OnGiveUp;                                     // before that, if the window waits for a purchase
    events::SortingOverride Sorting;
};

// Shows the offers as tiles, and keeps their prices up to date. A JexoPopupAnimation beside it moves it.
class WorldMapNeedMoreTicketsView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        using Self = WorldMapNeedMoreTicketsView;
        fields.template Class<Self, AbstractWindowView>();
        fields("closeButton", &Self::_closeButton);
        fields("offers", &Self::_ticketsOffers);
        fields("loading", &Self::Loading);
    }

    Ref<ui::InAppOfferLoading> Loading;

    void Open(const WorldMapNeedMoreTicketsData& data);
    void OnSubscribe(Action onClose);
    void OnDestroyed() override;

private:
    void OnUnsubscribe() override;
    void StopWaitingForPrices();
    void ShowPrices();

    Ref<Button> _closeButton;
    std::vector<Ref<WorldMapTicketsOfferView>> _ticketsOffers;  // in the order of WorldMapTicketsOfferKind

    std::vector<Ref<WorldMapTicketsOfferView>> _activeOffers;
    std::shared_ptr<IWorldMapPurchasesAdapter> _adapter;
    IWorldMapPurchasesAdapter::InternetWait _internetWait = 0;
};

}  // namespace vellicor::worldmap
