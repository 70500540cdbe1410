#pragma once

#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

class TeamGoalEvent;

// Makes the team-mates' planned moves when they fall due. While the event's screen is busy, they wait. A move leaves
// the plan only when it is made, so none is lost to a kill or to the end of the event.
class TeamGoalEventBotsController : public Object {
public:
    explicit TeamGoalEventBotsController(TeamGoalEvent& event) : _event(event) {}

    void Launch();  // begins with the moves that fell due while the game was closed
    // Makes all the moves that are due at once, whatever the screen is doing, and marks them as forced.
    void ActualizeControllersForce() { MakeDueMoves(true); }
    void Stop();

private:
    void OnTimeToMove();
    void MakeDueMoves(bool force);
    bool IsRunning() const;
    TeamGoalBotDataModel* FindDueBot() const;
    std::optional<DateTime> NextCheck() const;

    TeamGoalEvent& _event;
    events::EventsTimerBehaviour::Timer _timer;
    bool _isLaunched = false;
};

}  // namespace vellicor::teamgoal
