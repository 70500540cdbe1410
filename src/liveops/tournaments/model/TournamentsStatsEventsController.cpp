/*
 * Reports to the host through the main controller, after filtering out tournaments that don't
 * count. The participant flag in the tournament's data makes the first report happen once.
 */
#include "liveops/tournaments/model/TournamentsStatsEventsController.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

void TournamentsStatsEventsController::ProceedTournamentUpdated(TournamentEvent& tournament) {
    if (tournament.Silent || !tournament.IsCalibrated() || !tournament.HasPoints) return;
    if (tournament.Data.IsParticipant()) return;
    // The flag is set before the call, so an update raised from within it doesn't report again.
    tournament.Data.SetParticipant();
    Controller.OnBecameTournamentParticipant(tournament.Id);
}

void TournamentsStatsEventsController::ProceedTournamentFinished(const TournamentEvent& tournament) {
    if (tournament.Silent) return;
    // Without calibration or points the rank is -1, which the next line reports as unranked.
    const int rank = tournament.IsCalibrated() && tournament.HasPoints ? tournament.GetPlayerRank(0) : -1;
    Controller.OnTournamentFinished({tournament.Id, rank >= 0, rank});
}

}  // namespace vellicor::tournaments
