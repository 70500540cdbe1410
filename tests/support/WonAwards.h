/*
 * Lists the awards in the awards manager's data whose ids begin at the calendar's first, so that
 * lower ids are left out; HasAward searches that list and therefore answers false for a lower id
 * even if the player holds it.
 */
#pragma once

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "services/EventsCalendar.h"

namespace vellicor::tests {

// The awards of events that stand on the player's shelf.
inline std::vector<uint32_t> WonAwards() {
    std::vector<uint32_t> ids;
    for (const auto& award : ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().AllAwards()) {
        if (award->AwardId >= services::CalendarAward::FirstId) ids.push_back(award->AwardId);
    }
    return ids;
}

inline bool HasAward(uint32_t id) {
    const std::vector<uint32_t> won = WonAwards();
    return std::ranges::find(won, id) != won.end();
}

}  // namespace vellicor::tests
