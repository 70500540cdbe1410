/*
 * Weighs a goal's target against the levels still open to the player. The goal's id selects which
 * sources are counted: regular levels, daily challenge days, live event levels, or the sum of all
 * three.
 */
#include "liveops/adapters/goals/TodaysGoalsChecker.h"

#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "levels/model/RegularLevelsData.h"
#include "liveops/adapters/goals/TodaysGoalsEvents.h"
#include "liveops/daily/DailyChallengeController.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::adapters {

// With 3 regular levels, 2 days and 4 event levels left, tg_any_lvls has 9 available: a target of
// 9 passes and 10 doesn't.
bool TodaysGoalsChecker::IsGoalAvailable(const std::string& id, int value) {
    using enum TodaysGoalsEvents;
    const bool isAny = id == EnumName(tg_any_lvls);
    // Stays empty for an id that matches no source, so such a goal is refused even with a target
    // of 0.
    std::optional<int> available;
    const auto add = [&](int count) { available = available.value_or(0) + count; };
    if (isAny || id == EnumName(tg_regular_lvls)) add(GetAvailableRegularLevels());
    if (isAny || id == EnumName(tg_dc_lvls)) {
        add(ProjectContext::GetInstance<daily::DailyChallengeController>()->GetAvailableDays());
    }
    if (isAny || id == EnumName(tg_liveops_lvls)) {
        add(app::OptionalService<app::IEventsAdapterApi>().GetAvailableUniqueLevelsCount());
    }
    return available && *available >= value;
}

// A player who is beyond the catalogue's end lives on bonus levels, which keep coming.
int TodaysGoalsChecker::GetAvailableRegularLevels() {
    return std::abs(ProjectContext::GetInstance<levels::RegularLevelsData>()->TotalLevelsCount() -
                    ProjectContext::GetInstance<savedata::PlayerData>()->CompletedLevelsCount());
}

}  // namespace vellicor::adapters
