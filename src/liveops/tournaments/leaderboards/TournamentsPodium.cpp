/*
 * Each time the podium is enabled, it looks up the award of each medal in the controller's current
 * tournament and switches off the steps that have none.
 */
#include "liveops/tournaments/leaderboards/TournamentsPodium.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentEvent.h"

namespace vellicor::tournaments {

namespace {

// Returns 0 if there is no such trophy. The main leaderboard's type sorts first.
uint32_t PodiumAwardId(const TournamentEvent& tournament, TrophyType type) {
    // The first board in the map's order that has the trophy decides, so a later board's award is
    // used only if the earlier boards lack that type.
    for (const auto& [board, trophies] : tournament.AvailableTrophies) {
        const auto trophy = std::ranges::find(trophies, type, &TrophyInfo::TrophyType);
        if (trophy != trophies.end()) return trophy->AwardResourceId;
    }
    return 0;
}

}  // namespace

void TournamentsPodium::OnEnabled() {
    const Ref controller = TournamentsController::Instance();
    const auto tournament = controller ? controller->CurrentTournament() : nullptr;
    for (const auto& [step, type] :
         {std::pair(_gold, TrophyType::Gold), {_silver, TrophyType::Silver}, {_bronze, TrophyType::Bronze}}) {
        // Without a controller or a tournament each id is 0, which hides all three steps.
        const uint32_t awardId = tournament ? PodiumAwardId(*tournament, type) : 0;
        step->GetNode()->SetActive(awardId != 0);
        if (awardId != 0) step->Show(awardId);
    }
}

}  // namespace vellicor::tournaments
