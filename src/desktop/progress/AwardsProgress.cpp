#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::desktop {
namespace {

uint64_t AwardTimeDaysAgo(double days) {
    return awards::AwardTimeNow() - static_cast<uint64_t>(days * 24 * 3600);
}

// A list of [award id, days ago], to which an award of a leaderboard adds its medal and its place.
const Progress Medals("Medals", [](const JsonValue& medals) {
    for (const auto& medal : medals.To<std::vector<std::vector<uint32_t>>>()) {
        awards::ClaimAwardModel claim{
            .AwardId = medal.at(0), .IsSyncRequired = true, .ReceivedTime = AwardTimeDaysAgo(medal.at(1))};
        for (uint16_t key = 1; key + 1u < medal.size(); ++key) claim.AdditionalParams[key] = medal[key + 1];
        ProjectContext::GetInstance<awards::AwardsManager>()->ClaimAward(claim);
    }
});

}  // namespace
}  // namespace vellicor::desktop
