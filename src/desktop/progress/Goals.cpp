#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"

namespace vellicor::desktop {
namespace {

// What the player has done today, by the kind of goal: {"tg_puzzle_pcs": 40, "tg_regular_lvls": 1}.
const Progress Goals("Goals", [](const JsonValue& counts) {
    const auto wrapper = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
    for (const auto& [id, count] : counts.To<std::map<std::string, int>>()) {
        wrapper->AppStateSender->OnEventHandled(id, count);
    }
});

}  // namespace
}  // namespace vellicor::desktop
