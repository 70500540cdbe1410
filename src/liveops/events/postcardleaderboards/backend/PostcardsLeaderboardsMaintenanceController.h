#pragma once

#include "liveops/common/MaintenanceState.h"

namespace vellicor::postcardleaderboards {

class PostcardsLeaderboardsController;
class PostcardsLeaderboardsEvent;

// Whether the leaderboard server is under maintenance, and what that means for one event.
class PostcardsLeaderboardsMaintenanceController : public liveops::MaintenanceState {
public:
    explicit PostcardsLeaderboardsMaintenanceController(PostcardsLeaderboardsController& controller);

    bool IsOnMaintenanceAfterFinishedTournament(const PostcardsLeaderboardsEvent& event) const;
    bool IsOnMaintenanceWithoutLeaderboards(const PostcardsLeaderboardsEvent& event) const;  // of its current stage
    bool ShouldShowPopupFromMainScreen(const PostcardsLeaderboardsEvent& event) const {
        return IsOnMaintenanceAfterFinishedTournament(event) || IsOnMaintenanceWithoutLeaderboards(event);
    }
};

}  // namespace vellicor::postcardleaderboards
