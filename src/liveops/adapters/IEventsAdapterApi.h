#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

namespace vellicor::liveops {

// The colours in which a live event celebrates its levels.
struct EventWinScreenData {
    Color GradientTop, GradientCenter, GradientBottom, OverlayTop, OverlayBottom, ButtonFill, Shadow;
};

// The way from the game to the live events. Without them there is none.
class IEventsAdapterApi : public Object {
public:
    // Of the event whose level is played; none outside events.
    virtual std::shared_ptr<EventWinScreenData> GetWinScreenData() { return nullptr; }
};

}  // namespace vellicor::liveops
