/*
 * Chooses the card's state from the lock, the connection, the pending update and the calibration,
 * in that order, and the first that applies decides. Nothing is remembered here: the caller passes
 * in the state shown so far, and only the wait for an update depends on it. CanShowWidgetButton is
 * asked afterwards, with the state that was selected.
 */
#include "liveops/tournaments/widgets/WidgetStateResolver.h"

#include "core/utils/ApplicationUtils.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/GradualView.h"

namespace vellicor::tournaments {

TournamentsWidgetStateId WidgetStateResolver::GetWidgetState(const TournamentEvent& tournament,
                                                             std::optional<StateId> shown) {
    return IsWidgetLocked() ? StateId::Locked : GetUnlockedWidgetState(tournament, shown);
}

bool WidgetStateResolver::IsWidgetLocked() {
    const GradualView gradual(*TournamentsController::Instance());
    // When both unlocks are due the card still counts as locked; once either of them is no longer
    // due, this part stops holding it back.
    return gradual.IsLocked() || (gradual.IsCardUnlockDue() && gradual.IsBannerUnlockDue());
}

TournamentsWidgetStateId WidgetStateResolver::GetUnlockedWidgetState(const TournamentEvent& tournament,
                                                                     std::optional<StateId> shown) {
    if (!ApplicationUtils::IsInternetConnection()) return StateId::NoInternet;
    if (tournament.WaitingForUpdate) return GetWaitingUpdateState(tournament, shown);
    // A finished tournament gives Active even to a player who never completed the calibration.
    const bool isCalibrating = !tournament.IsCalibrated() && tournament.State != TournamentState::Finished;
    return isCalibrating ? StateId::Calibration : StateId::Active;
}

// A card waits once for the server to confirm the player's points, and then offers a retry.
TournamentsWidgetStateId WidgetStateResolver::GetWaitingUpdateState(const TournamentEvent& tournament,
                                                                    std::optional<StateId> shown) {
    const TournamentsMaintenanceController& maintenance = *TournamentsController::Instance()->MaintenanceController;
    // These cases must be tested before the calibration, or a player who isn't calibrated would
    // get Calibration instead.
    if (maintenance.IsOnMaintenanceAfterLocalCalibrationFinished(tournament) ||
        maintenance.IsOnMaintenanceAfterFinishedTournament(tournament)) {
        return StateId::Active;
    }
    if (!tournament.IsCalibrated()) return StateId::Calibration;
    if (maintenance.IsOnMaintenance()) return StateId::Active;
    // From Active the answer is Loading; asked again when that wait has run out, it is NoInternet,
    // so the card doesn't go straight into a second wait.
    return shown == StateId::Loading ? StateId::NoInternet : StateId::Loading;
}

bool WidgetStateResolver::CanShowWidgetButton(const TournamentEvent& tournament, StateId shown) {
    if (shown == StateId::Locked || tournament.State != TournamentState::Active) return false;
    return shown == StateId::Calibration || shown == StateId::NoInternet ||
           !TournamentsController::Instance()->MaintenanceController->ShouldShowMaintenanceStateOnWidget(tournament);
}

}  // namespace vellicor::tournaments
