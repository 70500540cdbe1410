/*
 * Joins the maintenance state with the state of one tournament. The three basic rules can hold at
 * the same time, and the popup rule needs just one of them. Nothing is stored here, so an answer
 * holds only for the moment of the call.
 */
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"

#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

bool TournamentsMaintenanceController::IsOnMaintenanceAfterFinishedTournament(const TournamentEvent& tournament) const {
    return IsOnMaintenance() && tournament.State == TournamentState::Finished;
}

bool TournamentsMaintenanceController::IsOnMaintenanceAfterLocalCalibrationFinished(
    const TournamentEvent& tournament) const {
    return IsOnMaintenance() && !tournament.IsCalibrated() && tournament.GetLocalCalibrationGamesLeft() == 0;
}

bool TournamentsMaintenanceController::IsOnMaintenanceWithoutLeaderboards(const TournamentEvent& tournament) const {
    return IsOnMaintenance() && !tournament.HasLeaderboards();
}

bool TournamentsMaintenanceController::ShouldShowPopupFromMainScreen(const TournamentEvent& tournament) const {
    return IsOnMaintenanceAfterFinishedTournament(tournament) ||
           IsOnMaintenanceAfterLocalCalibrationFinished(tournament) || IsOnMaintenanceWithoutLeaderboards(tournament);
}

// Whenever this is true, ShouldShowPopupFromMainScreen is true as well, since both accept a
// tournament without leaderboards. With 2 games left in an active one both say yes, with 0 left
// only the popup does.
bool TournamentsMaintenanceController::ShouldShowCalibration(const TournamentEvent& tournament) const {
    return IsOnMaintenanceWithoutLeaderboards(tournament) && tournament.GetLocalCalibrationGamesLeft() > 0 &&
           tournament.State == TournamentState::Active;
}

}  // namespace vellicor::tournaments
