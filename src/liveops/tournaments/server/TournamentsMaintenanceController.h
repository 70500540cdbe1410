#pragma once

#include "liveops/common/MaintenanceState.h"

namespace vellicor::tournaments {

class TournamentEvent;

// Says what a maintenance of the server means for a tournament. Every rule is false while there is none.
class TournamentsMaintenanceController : public liveops::MaintenanceState {
public:
    using MaintenanceState::MaintenanceState;

    bool IsOnMaintenanceAfterFinishedTournament(const TournamentEvent& tournament) const;
    bool IsOnMaintenanceAfterLocalCalibrationFinished(const TournamentEvent& tournament) const;
    bool IsOnMaintenanceWithoutLeaderboards(const TournamentEvent& tournament) const;

    // In any of the three cases above there is nothing to show without the server.
    bool ShouldShowPopupFromMainScreen(const TournamentEvent& tournament) const;
    bool ShouldShowMaintenanceStateOnWidget(const TournamentEvent& tournament) const {
        return ShouldShowPopupFromMainScreen(tournament);
    }
    bool ShouldShowCalibration(const TournamentEvent& tournament) const;  // the calibration goes on without the server
};

}  // namespace vellicor::tournaments
