/*
 * Turns the player's history into small segment numbers, from completed levels or from won events.
 * The functions keep no state: each fetches what it needs from the services, so a result can
 * change between two calls.
 */
#include "liveops/adapters/events/EventSegmentations.h"

#include <algorithm>

#include "app/config/VellicorAbController.h"
#include "core/di/ProjectContext.h"
#include "levels/history/LevelCompleteHistory.h"
#include "liveops/events/core/Constants.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/worldmap/WorldMapController.h"

namespace vellicor::adapters {

namespace {

int LevelsCompletedInLast(int days, IContext& services) {
    return services.GetInstance<levels::LevelCompleteHistory>()->GetCompletedLevelsCountInLastDays(days);
}

}  // namespace

int GetSegmentByLevelsComplete(int levelsComplete) {
    // Each number is the highest count that still belongs to its segment. The search finds the
    // first bound not below the count: 6 gives 1, 7 gives 2, 63 gives 4, and 64 passes every bound
    // and gives 5. The bounds must stay in ascending order.
    constexpr int MostLevelsOfSegment[] = {6, 15, 31, 63};
    return 1 + static_cast<int>(std::ranges::lower_bound(MostLevelsOfSegment, levelsComplete) - MostLevelsOfSegment);
}

int SegmentByActivity(IContext& services) {
    return GetSegmentByLevelsComplete(LevelsCompletedInLast(7, services));
}

int PostcardsSegment(IContext& services) {
    const auto config = services.GetInstance<app::VellicorAbController>();
    if (config->GetConfigValue<int>(app::ConfigValue::lo_segmentation) != 1) return 0;
    const events::EventsPublicApiEvents& api = services.GetInstance<events::EventsController>()->PublicApi().Events;
    auto won = api.GetFinishedEventsCount(events::EventFinishFilter::Win).FinishesBySubs;
    // One win of either kind is enough for segment 2, and finished events without a win leave the
    // player in 1.
    return won[events::EventTypeIds::PostcardId] > 0 || won[events::EventTypeIds::PostcardLeaderboardsId] > 0 ? 2 : 1;
}

int WorldMapSegment(IContext& services) {
    constexpr int NoDataSegment = 3;
    const worldmap::WorldMapController* type = worldmap::WorldMapController::Instance();
    if (!type) return NoDataSegment;
    const worldmap::WorldMapConfigParams params = type->ReadConfigParams();
    const int completed = LevelsCompletedInLast(params.SegmentDays, services);
    // The configured bounds are asked only for a positive count. Zero completed levels and a
    // missing world map controller both lead to the middle segment.
    return completed > 0 ? params.GetSegment(completed) : NoDataSegment;
}

}  // namespace vellicor::adapters
