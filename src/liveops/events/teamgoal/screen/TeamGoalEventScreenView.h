#pragma once

#include "liveops/events/kit/ui/MovesScreenView.h"
#include "liveops/events/teamgoal/screen/TeamGoalAnimalBehaviour.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenFieldBehaviour.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLeaderboardWidget.h"
#include "liveops/events/teamgoal/ui/TeamGoalProgressWidget.h"

namespace vellicor::teamgoal {

// The team goal's screen: the team and its progress at the top, and the animal on the rock that holds the field.
class TeamGoalEventScreenView : public events::MovesScreenView {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenView;
        fields.template Class<Self, MovesScreenView>();
        fields("field", &Self::Field);
        fields("animal", &Self::AnimalBehaviour);
        fields("leaderboard", &Self::LeaderboardWidget);
        fields("progress", &Self::ProgressWidget);
        fields("topClouds", &Self::_cloudTopParent);
    }

    Ref<TeamGoalEventScreenFieldBehaviour> Field;
    Ref<TeamGoalAnimalBehaviour> AnimalBehaviour;
    Ref<TeamGoalEventScreenLeaderboardWidget> LeaderboardWidget;
    Ref<TeamGoalProgressWidget> ProgressWidget;

    // Without a team, the progress takes the leaderboard's place, and clouds fill the sky below it.
    void SetWithTeam(bool withTeam) {
        _cloudTopParent->SetActive(!withTeam);
        Rectangle& progress = *ProgressWidget->GetRectangle();
        if (!withTeam) progress.SetAnchoredPosition({progress.AnchoredPosition().x, 0});
    }

private:
    Ref<Node> _cloudTopParent;
};

}  // namespace vellicor::teamgoal
