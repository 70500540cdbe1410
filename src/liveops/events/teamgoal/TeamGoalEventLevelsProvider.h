#pragma once

#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

class TeamGoalEvent;

// Supplies the field that the team plays.
class TeamGoalEventLevelsProvider {
public:
    explicit TeamGoalEventLevelsProvider(TeamGoalEvent& event) : _event(event) {}

    // Returns the field as the team left it, or lays out the next one. Returns null if no level can be read.
    std::shared_ptr<TeamGoalEventLevelProgressDataModel> GetActualLevelSave();

private:
    std::shared_ptr<TeamGoalLevelDataModel> GetLevel(uint32_t levelId) const;
    std::shared_ptr<TeamGoalLevelDataModel> GetReplayLevel() const;

    TeamGoalEvent& _event;
};

}  // namespace vellicor::teamgoal
