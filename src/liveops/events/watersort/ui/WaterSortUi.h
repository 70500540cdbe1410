#pragma once

#include "liveops/events/kit/ui/EventTypeUi.h"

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

}  // namespace vellicor::watersort
