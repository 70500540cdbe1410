/*
 * Draws the win screen card from the data made for it. OnInit keeps the data or drops it, the
 * subscriptions connect the button and the wallet, and UpdateState picks the visible nodes and
 * texts by the state. While the card is shown, each change of the wallet runs UpdateState again.
 */
#include "liveops/events/worldmap/ui/WorldMapWinScreenWidgetContent.h"

#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"
#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap {

bool WorldMapWinScreenWidgetContent::OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) {
    // Data of another type becomes null here, and the state None is then treated the same way. The
    // base receives that null too, and the later steps test _data before they subscribe.
    _data = std::dynamic_pointer_cast<WorldMapWinScreenWidgetContentData>(data);
    if (_data && _data->State == WorldMapWidgetState::None) _data.reset();
    return EventCardContent::OnInit(_data);
}

void WorldMapWinScreenWidgetContent::OnSubscribe() {
    // Dropping the old call first keeps a repeated subscription from running the click twice.
    OnUnsubscribe();
    if (_data) _button->Clicked.AddCall(this, _data->OnClick);
}

// A boost on the same screen adds tickets while the card is shown.
void WorldMapWinScreenWidgetContent::ShowLogic() {
    if (_data) {
        // Removed before it is added, so showing the card twice in a row leaves one subscription.
        _data->Ev->Wallet().Changed.RemoveAll(this);
        _data->Ev->Wallet().Changed.Add(this, &WorldMapWinScreenWidgetContent::OnTicketsChanged);
    }
    EventCardContent::ShowLogic();
}

void WorldMapWinScreenWidgetContent::HideLogic() {
    if (_data) _data->Ev->Wallet().Changed.RemoveAll(this);
    EventCardContent::HideLogic();
}

void WorldMapWinScreenWidgetContent::UpdateState(events::KitEvent& event) {
    using enum WorldMapWidgetState;
    using events::ShowEventText;
    // The state was fixed when the data was made. New tickets refresh the numbers, but don't turn
    // one look into another.
    const WorldMapWidgetState state = _data->State;
    _promoRoot->SetActive(state == Promo);
    _glassRoot->SetActive(state != Promo);
    _cityIcon->SetActive(state == InProgress);
    _progress->GetNode()->SetActive(state == InProgress);
    _cupIcon->SetActive(state == Completed);

    auto& map = event.As<WorldMapEvent>();
    const WorldMapEventProgressController& progress = map.Progress();
    if (state == Promo) {
        ShowEventText(*_promoTitle, map.Texts().Own("title"));
        ShowEventText(*_promoText, map.Texts().Own("widget_description"));
    } else if (state == Completed) {
        ShowEventText(*_glassTitle, map.Texts().Own("widget_completed_title"));
        ShowEventText(*_glassText, map.Texts().Own("widget_complete"));
    } else {
        ShowEventText(*_glassTitle, map.FormatMask("widget_flights", progress.UnlockedCount(), progress.PointsCount(),
                                                   "widget_text"));
        // The balance is set against the cheapest locked point: with 4 tickets and a cost of 10
        // the mask receives 4, then 10.
        ShowEventText(*_glassText, map.FormatMask("widget_tickets", map.Wallet().Balance(),
                                                  progress.CheapestLockedCost(), "widget_text"));
        _progress->SetFraction(progress.UnlockedFraction());
    }
}

}  // namespace vellicor::worldmap
