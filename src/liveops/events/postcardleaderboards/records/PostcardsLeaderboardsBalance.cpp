/*
 * Checks a balance by joining the shared reward and payment checks with one of its own, on the
 * stages' levels and the last award.
 */
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"

#include <fmt/format.h>

#include "liveops/events/kit/stages/StageBalanceChecks.h"

namespace vellicor::postcardleaderboards {

namespace {

namespace Checks = events::StageBalanceChecks;

std::string LastAwardFault(const events::StageBalance& balance) {
    if (std::string fault = Checks::MissingListFault(balance); !fault.empty()) return fault;
    size_t levels = 0;
    for (size_t index = 0; index < balance.Stages.size(); ++index) {
        if (balance.Stages[index].Levels.empty()) return fmt::format("stage[{}]-list-is-null", index);
        levels += balance.Stages[index].Levels.size();
    }
    // The last award's level counts through all stages: with stages of 10, 12 and 8 levels it must
    // be 30.
    return balance.Awards.back().Level == levels ? "" : "last-level-not-have-award";
}

}  // namespace

std::string BalanceFaults(const events::StageBalance& balance) {
    return Checks::Join({Checks::RewardFaults(balance), LastAwardFault(balance), Checks::PaymentFaults(balance)});
}

}  // namespace vellicor::postcardleaderboards
