/*
 * Shows one offer as a tile, with its ticket amount and either the video icon or a price.
 * Initialize comes first, since the other methods rely on its event and adapter. TrySetPrice may
 * run again whenever prices arrive, and decides whether a tap starts the offer or only asks for
 * products.
 */
#include "liveops/events/worldmap/store/WorldMapTicketsOfferView.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"
#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap {

namespace {

std::string FormatAmount(WorldMapEvent& event, uint32_t tickets) {
    const std::string mask = event.Texts().Get("more_hints_popup_hints_amount", events::EventTexts::Mask);
    const std::optional<std::string> text = TryFillMask(mask, tickets);
    if (!text) {
        event.Info().ReportFailure("tickets_store", events::ExceptionReason::invalid_value,
                                   fmt::format("ev_{}_tickets_amount", event.EventId()), "malformed mask: " + mask);
    }
    // Both a malformed mask and an empty result fall back to the plain amount, such as "+5" for 5
    // tickets, but only the malformed one is reported.
    return event.Texts().Fix(text && !text->empty() ? *text : fmt::format("+{}", tickets));
}

}  // namespace

void WorldMapTicketsOfferView::Initialize(WorldMapTicketsOffer offer,
                                          std::shared_ptr<IWorldMapPurchasesAdapter> adapter, WorldMapEvent& event) {
    _offer = std::move(offer);
    _adapter = std::move(adapter);
    _event = Shared(&event);
    events::ShowEventText(*_countText, FormatAmount(event, _offer.Tickets));
    if (_discountText) {
        std::string discount = event.Texts().Get("more_hints_popup_offer");
        // Turns each backslash followed by an n in the text into a real line break.
        for (size_t at; (at = discount.find("\\n")) != std::string::npos;) discount.replace(at, 2, "\n");
        events::ShowEventText(*_discountText, discount);
    }
    _adsIcon->SetActive(_offer.IsRewarded());
    TrySetPrice();
}

void WorldMapTicketsOfferView::TrySetPrice() {
    // A video doesn't touch the adapter, which may be null for it.
    const std::string price = _offer.IsRewarded() ? "" : _adapter->GetPrice(_offer.ProductId);
    _isPriceLoaded = _offer.IsRewarded() || !price.empty();
    _loading->SetActive(!_isPriceLoaded);
    _price->Label->GetNode()->SetActive(!price.empty());
    _price->SetText(price);
}

void WorldMapTicketsOfferView::OnClick() {
    _event->Sounds().Click();
    // Calls a copy, so the action survives if it closes the store or the tile gets another offer
    // meanwhile.
    if (_isPriceLoaded) return Call(Action(_offer.OnClick));
    if (!_adapter->IsProductsLoaded()) _adapter->LoadProducts();
}

}  // namespace vellicor::worldmap
