/*
 * Builds the seven kinds of achievement from their ids and the services that feed them, and
 * gathers them in one JexoAchievements. Placed pieces arrive through a game event that is
 * subscribed to here, and completed levels through the wrapper's own increment method. The
 * participation kind is also kept by itself, so that tournaments can be attached to it later.
 */
#include "liveops/adapters/awards/AchievementsWrapper.h"

#include "app/common/OptionalService.h"
#include "game/events/VellicorGameEvents.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/achievements/AchievementKinds.h"
#include "liveops/awards/achievements/AchievementsClock.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::adapters {

void AchievementsWrapper::Initialize(IContext& services, const AchievementIds& ids) {
    using namespace awards;
    const Ref<AwardsManager> manager = services.GetInstance<AwardsManager>();
    AchievementsClock& clock = *services.GetInstance<AchievementsClock>();
    storage::LocalStorage& storage = *services.GetInstance<storage::LocalStorage>();

    _participation = std::make_shared<EventParticipateAchievement>(
        ids.EventsParticipate, *manager, &app::OptionalService<IParticipationEvents>(),
        &app::OptionalService<IParticipationTournaments>(), storage);
    const auto levels = std::make_shared<CompleteLevelsAchievement>(ids.Levels);
    // The player's data supplies the levels completed so far, and later ones are added by
    // IncrementCompletedLevels. Without this the count would leave out the earlier levels.
    levels->SetValue(static_cast<float>(services.GetInstance<savedata::PlayerData>()->CompletedLevelsCount()));
    const std::vector<std::shared_ptr<IEAchievement>> kinds = {
        std::make_shared<DCAchievement>(ids.DailyCups, manager),
        std::make_shared<EventRewardsAchievement>(ids.EventRewards, manager),
        std::make_shared<LoginDaysAchievement>(ids.LoginDays, clock),
        std::make_shared<PlaytimeMinutesAchievement>(ids.Playtime, clock),
        _participation,
        levels,
        std::make_shared<PiecesPlacedAchievement>(ids.Pieces, IncrementalModifierForPiecesPlaced),
    };
    _achievements =
        std::make_shared<JexoAchievements>(kinds, storage, *services.GetInstance<platform::IConfigController>());
    _participation->CheckRecordedEvents();
    // The handler reaches its kind through _achievements, which is set by now. Each event counts
    // as one piece.
    services.GetInstance<game::VellicorGameEvents>()->OnMatchPiece.AddCall(
        this, [this](game::DraggablePiece*) { IncrementValue<PiecesPlacedAchievement>(1); });
}

// Before Initialize there is no participation kind, and the tournaments are not kept for later, so
// this call belongs after it.
void AchievementsWrapper::AttachTournamentsController(const Ref<awards::IParticipationTournaments>& tournaments) {
    if (_participation) _participation->InitializeTournaments(tournaments);
}

void AchievementsWrapper::ShowAchievementsUI() {
    if (_achievements) _achievements->ShowAchievementsUI();
}

}  // namespace vellicor::adapters
