#pragma once

#include "liveops/events/kit/ui/EventTypeUi.h"

namespace vellicor::teamgoal {

class TeamGoalController;

// The screens of the team goal: its own game screen, and the kit's banner and popups.
class TeamGoalUi : public events::EventTypeUi {
public:
    explicit TeamGoalUi(TeamGoalController& controller);

    events::EventUiPaths Paths(const events::KitEvent& event) const override;

private:
    bool MayOpen(const events::KitEvent& event) const override { return !event.IsFinished() || event.IsWon(); }
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::shared_ptr<Sprite> DefaultAppIcon() const override;

    TeamGoalController& _teamGoal;
};

}  // namespace vellicor::teamgoal
