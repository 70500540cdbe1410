/*
 * Gives the shared maintenance state a getter over the common record, and combines that state with
 * one event's own: whether it has finished, or has no leaderboard for its current stage.
 */
#include "liveops/events/postcardleaderboards/backend/PostcardsLeaderboardsMaintenanceController.h"

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

namespace vellicor::postcardleaderboards {

// The common record holds the flags but doesn't store them, so a change has nothing to save.
PostcardsLeaderboardsMaintenanceController::PostcardsLeaderboardsMaintenanceController(
    PostcardsLeaderboardsController& controller)
    : MaintenanceState(
          [&controller] {
              return Flags{controller.CommonData().IsOnMaintenance, controller.CommonData().WasMaintenancePopupShown};
          },
          [] {}) {}

bool PostcardsLeaderboardsMaintenanceController::IsOnMaintenanceAfterFinishedTournament(
    const PostcardsLeaderboardsEvent& event) const {
    return IsOnMaintenance() && event.IsFinished();
}

bool PostcardsLeaderboardsMaintenanceController::IsOnMaintenanceWithoutLeaderboards(
    const PostcardsLeaderboardsEvent& event) const {
    // FindLeaderboard is asked, since GetLeaderboardByStage would add a placeholder and so
    // couldn't show that there is none.
    return IsOnMaintenance() && !event.BackendController().FindLeaderboard(event.Progress().CurrentStageIndex());
}

}  // namespace vellicor::postcardleaderboards
