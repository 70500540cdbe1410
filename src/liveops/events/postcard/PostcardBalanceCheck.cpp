/*
 * Checks the balance of a postcard event and returns what is wrong as text. The checks of rewards,
 * of stages with their awards, and of payments all run, and their texts are joined. The middle one
 * stops at the first stage or award at fault.
 */
#include "liveops/events/postcard/PostcardBalanceCheck.h"

#include <fmt/format.h>

#include <cmath>

#include "liveops/events/kit/stages/StageBalanceChecks.h"

namespace vellicor::postcard {

namespace {

constexpr size_t LongestSideOfGrid = 15;

std::string StageFault(const events::StageBalanceStage& stage, size_t index, bool isThroughProgress) {
    if (stage.Levels.empty()) return fmt::format("stage[{}]-list-is-null", index);
    // The levels must fill a square: 9 give a side of 3 and pass, 10 also give 3 but 3 * 3 isn't
    // 10, and 256 fail with a side of 16.
    const auto side = static_cast<size_t>(std::sqrt(stage.Levels.size()));
    if (side * side != stage.Levels.size() || side > LongestSideOfGrid) {
        return fmt::format("stage[{}]-wrong-levels-count", index);
    }
    std::string faults;
    for (const events::StageBalanceLevel& level : stage.Levels) {
        if (isThroughProgress && level.Unlock == 0) faults += "Unlock-for-level-" + level.LevelId + "-is-zero, ";
    }
    return faults;
}

std::string StagesAndAwardsFault(const events::StageBalance& balance) {
    if (std::string fault = events::StageBalanceChecks::MissingListFault(balance); !fault.empty()) return fault;
    // Must precede the loop, which reads Awards by the index of a stage.
    if (balance.Awards.size() != balance.Stages.size()) return "wrong-awards-count";
    const bool isThroughProgress = balance.Meta.LevelsMode == events::ThroughProgressMode;
    for (size_t index = 0, levels = 0; index < balance.Stages.size(); ++index) {
        const events::StageBalanceStage& stage = balance.Stages[index];
        if (std::string fault = StageFault(stage, index, isThroughProgress); !fault.empty()) return fault;
        levels += stage.Levels.size();
        // An award sits at the running total of levels: stages of 4 and 9 levels need awards at 4
        // and 13.
        if (balance.Awards[index].Level != levels) return fmt::format("award[{}]-wrong-position", index);
    }
    return {};
}

}  // namespace

std::string BalanceFaults(const events::StageBalance& balance) {
    namespace Checks = events::StageBalanceChecks;
    return Checks::Join({Checks::RewardFaults(balance), StagesAndAwardsFault(balance), Checks::PaymentFaults(balance)});
}

}  // namespace vellicor::postcard
