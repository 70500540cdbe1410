#pragma once

#include "engine/Object.h"
#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

// What the logic asks of the event's screen.
class ITeamGoalEventScreen {
public:
    virtual ~ITeamGoalEventScreen() = default;
    virtual bool IsAnyAnimationPlaying() const = 0;
    virtual bool IsLevelReady() const = 0;
    virtual void ForceUpdateData() = 0;  // shows the outcome of forced moves
};

// Where one event's logic and its screen meet.
class TeamGoalEventUiDataProvider {
public:
    using Players = std::vector<TeamGoalEventPlayerDataModel>;

    Ref<ITeamGoalEventScreen> EventScreenController;  // the screen sets this while it is shown

    bool IsScreenBusy() const;
    // Returns the members with their places, the last place first. It is empty until the team-mates have names.
    static Players Leaderboard(const TeamGoalEventDataModel& data);
};

}  // namespace vellicor::teamgoal
