#pragma once

#include "liveops/events/kit/ui/WinScreenWidgets.h"

namespace vellicor::events {

// The cards and the wallet of a type that is played with moves. Their reports tell the stage and the moves held.
class MovesWinScreenWidgets : public WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

protected:
    void ReportShow(KitEvent& event, const WidgetReport& report) override;
    void ReportAction(KitEvent& event, const AnalyticsWord& action, const WidgetReport& report) override;
};

}  // namespace vellicor::events
