#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"

namespace vellicor::tournaments {

class TournamentEvent;

// Tells the host when the player first counts as a participant, and how a tournament has ended. It says nothing of a
// silent tournament.
class TournamentsStatsEventsController : public TournamentsSubControllerBase {
public:
    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    void ProceedTournamentUpdated(TournamentEvent& tournament);
    void ProceedTournamentFinished(const TournamentEvent& tournament);
};

}  // namespace vellicor::tournaments
