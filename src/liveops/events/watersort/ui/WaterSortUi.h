#pragma once

#include "liveops/events/kit/ui/WinScreenWidgets.h"

namespace vellicor::watersort {

class WaterSortController;

// The screens of water sort: its own game screen, and the kit's banner and popups.
class WaterSortUi : public events::EventTypeUi {
public:
    explicit WaterSortUi(WaterSortController& controller);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;

private:
    bool MayOpen(const events::KitEvent& event) const override { return !event.IsFinished() || event.IsWon(); }
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::shared_ptr<Sprite> DefaultAppIcon() const override;

    WaterSortController& _waterSort;
};

// Its cards and its wallet of moves on the win screen.
class WaterSortFeatureWinScreenWidgets : public events::WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

private:
    void ReportShow(events::KitEvent& event, const events::WidgetReport& report) override;
    void ReportAction(events::KitEvent& event, const events::AnalyticsWord& action,
                      const events::WidgetReport& report) override;
};

}  // namespace vellicor::watersort
