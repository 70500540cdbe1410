#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/kit/ui/EventUiRules.h"
#include "liveops/events/ui/popups/CommonMessagePopup.h"

namespace vellicor::events {

struct GetMorePopupSettings : CommonMessageSettings {
    std::string LocalizedPlayButton, LocalizedCancelButton;
    std::function<void(const Area& playButton)> OnPlayPressed;  // the popup stays until the level has started
    EventUiRules::GetMoreRules Rules;
};

// Sends a player who has run out of an event's currency to the main game, where it is earned.
class GetMorePopup : public CommonMessagePopup, public ui::IOpen<GetMorePopupSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<GetMorePopup, CommonMessagePopup>();
        fields("play", &GetMorePopup::_play);
        fields("cancel", &GetMorePopup::_cancel);
    }

    std::string ScreenId() const override { return _settings.ScreenId; }
    void Open(GetMorePopupSettings settings) override;

protected:
    const GetMorePopupSettings& Common() const override { return _settings; }
    std::vector<Choice> Choices() const override;
    void LayOut(std::optional<float> contentHeight) override;

private:
    Ref<Button> _play, _cancel;
    GetMorePopupSettings _settings;
};

// Shows the icon that stands for the main game in an event's popups and tutorial pages ("events/app-icon").
class EventAppIcon : public Component, public IEventBound {
public:
    static void Describe(auto& fields) { fields.template Class<EventAppIcon, Component>(); }

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;
};

}  // namespace vellicor::events
