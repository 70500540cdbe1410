#pragma once

#include "engine/DateTime.h"
#include "engine/assets/Template.h"
#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/ui/EventUiSettings.h"

namespace vellicor::events {

// What every common popup is opened with. Texts are translated already, and Arabic ones are fixed. Any callback may be
// empty.
struct CommonPopupSettings {
    std::string ScreenId;     // empty for the popup's own
    uint32_t EventType = 0;   // with 0 the popup takes the game's colours
    AnalyticsEventMeta Meta;  // also says which event it is
    uint32_t Segment = 0;
    platform::EventArgs Additions;
    std::string OpenPlacement;
    SortingOverride Sorting;
    Action OnOpen;
    Action OnClosed;  // once for each OnOpen, however the popup goes away
    Action SoundClick;
    std::string LocalizedTitle;
};

// The same for a popup of one page.
struct CommonMessageSettings : CommonPopupSettings {
    std::string LocalizedText;
    std::shared_ptr<Template> PopupContentTemplate;  // with a CommonPopupContentBase on its root
};

struct CommonUiTimerSettings {
    DateTime FinishDateTime;  // on the device's clock
    TimerKeys Keys;
};

}  // namespace vellicor::events
