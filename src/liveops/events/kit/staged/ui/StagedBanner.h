#pragma once

#include "liveops/events/kit/staged/StagedEvent.h"
#include "liveops/events/kit/ui/EventBanner.h"

namespace vellicor::events {

// The banner of a staged event ("events/staged-banner"). It shows the currency only while there is something to buy with
// it, and keeps its button to the very end.
class StagedBanner : public EventBanner {
public:
    static void Describe(auto& fields) {
        fields.template Class<StagedBanner, EventBanner>();
        fields("buttonText", &StagedBanner::_buttonText);
        fields("playName", &StagedBanner::_playName);
        fields("wonName", &StagedBanner::_wonName);
    }

protected:
    void FillActive() override;

private:
    Ref<CommonEventsLocalizedTmpText> _buttonText;
    std::string _playName = "play", _wonName = "open";  // after the type's prefix; an event may lack the second text
};

}  // namespace vellicor::events
