/*
 * Fills a popup with a play and a cancel button, and puts an event's app icon into an image. The
 * settings are stored before the popup opens, since the buttons, texts and heights are all read
 * from that stored copy.
 */
#include "liveops/events/kit/ui/GetMorePopup.h"

#include "liveops/events/kit/ui/EventTypeUi.h"

namespace vellicor::events {

void GetMorePopup::Open(GetMorePopupSettings settings) {
    _settings = std::move(settings);
    OpenAs<GetMorePopup>();
}

std::vector<CommonMessagePopup::Choice> GetMorePopup::Choices() const {
    // The callback is copied out of the settings, and an empty one makes a press do nothing.
    const Action play = [onPlay = _settings.OnPlayPressed, button = _play] {
        if (onPlay) onPlay(button->GetRectangle()->WorldBounds());
    };
    return {{.Control = _play, .Reported = ScreenActionType::play, .OnPressed = play, .Closes = false},
            {.Control = _cancel, .Reported = "cancel", .IsBackKey = _settings.Rules.ReportsBackKey}};
}

void GetMorePopup::LayOut(std::optional<float> contentHeight) {
    SetLabel(*_play, _settings.LocalizedPlayButton);
    SetLabel(*_cancel, _settings.LocalizedCancelButton);
    _stack->ConfigureHeight({{_title->GetRectangle(), 32, {}, _settings.Rules.TitleMinHeight},
                             {_contentHolder, 24, contentHeight.value_or(0)},
                             {_text->GetRectangle(), 24}},
                            _settings.Rules.HeightAfterText);
}

void EventAppIcon::EventInitialize(uint32_t eventType, uint32_t eventId) {
    // An event that can't be found leaves the image as it is.
    const std::shared_ptr<KitEvent> event = EventTypeUi::FindEvent(eventType, eventId);
    if (event) ShowArt(Get<Image>(), EventTypeUi::Of(*event).AppIcon(*event));
}

}  // namespace vellicor::events
