#pragma once

#include <string>

#include "engine/Object.h"
#include "liveops/events/core/EventPlayRequest.h"

namespace vellicor::screens {

// What the world map says on the win screen of one of its places. An empty text is left out.
class IWorldMapWinScreenTexts : public Object {
public:
    virtual std::string PointWinScreenTitleKey() { return {}; }
    virtual std::string GetPointWinScreenSubtitle(const events::EventPlayRequest&) { return {}; }  // localized
};

}  // namespace vellicor::screens
