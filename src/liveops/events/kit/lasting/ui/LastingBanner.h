#pragma once

#include "liveops/events/kit/lasting/LastingEvent.h"
#include "liveops/events/kit/ui/EventBanner.h"

namespace vellicor::events {

// The banner of a lasting event ("events/staged-banner", which downloaded packages name). It shows the currency only
// while there is something to buy with it, and keeps its button to the very end.
class LastingBanner : public EventBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<LastingBanner, EventBanner>();
        fields("buttonText", &LastingBanner::_buttonText);
        fields("playName", &LastingBanner::_playName);
        fields("wonName", &LastingBanner::_wonName);
    }

protected:
    void FillActive() override;

private:
    Ref<CommonEventsLocalizedTmpText> _buttonText;
    std::string _playName = "play", _wonName = "open";  // after the type's prefix; an event may lack the second text
};

}  // namespace vellicor::events
