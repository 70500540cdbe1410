#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/worldmap/store/IWorldMapPurchasesAdapter.h"
#include "liveops/events/worldmap/store/WorldMapTicketsOffer.h"
#include "ui/controls/TextPill.h"

namespace vellicor::worldmap {

class WorldMapEvent;

// One tile of the ticket store. A pack shows a spinner until its price is known, and can't be bought before.
class WorldMapTicketsOfferView : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WorldMapTicketsOfferView;
        fields.template Class<Self, Component>();
        fields("button", &Self::_button);
        fields("countText", &Self::_countText);
        fields("price", &Self::_price);
        fields("adsIcon", &Self::_adsIcon);
        fields("loading", &Self::_loading);
        fields("discountText", &Self::_discountText);
    }

    void Initialize(WorldMapTicketsOffer offer, std::shared_ptr<IWorldMapPurchasesAdapter> adapter,
                    WorldMapEvent& event);
    void TrySetPrice();
    void Subscribe() { _button->Clicked.Add(this, &WorldMapTicketsOfferView::OnClick); }
    void Unsubscribe() { _button->Clicked.RemoveAll(this); }

private:
    void OnClick();

    Ref<Button> _button;
    Ref<Text> _countText;
    Ref<ui::TextPill> _price;
    Ref<Node> _adsIcon, _loading;
    Ref<Text> _discountText;  // may be null

    WorldMapTicketsOffer _offer;
    std::shared_ptr<IWorldMapPurchasesAdapter> _adapter;  // is only null for a video
    std::shared_ptr<WorldMapEvent> _event;
    bool _isPriceLoaded = false;
};

}  // namespace vellicor::worldmap
