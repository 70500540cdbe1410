#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"

namespace vellicor::desktop {
namespace {

// What the player has done today, by the kind of goal: {"tg_puzzle_pcs": 40, "tg_regular_lvls": 1}.
const Progress Goals("Goals", [](const JsonValue& counts) {
    const auto wrapper = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
    for (const auto& [id, count] : counts.To<std::map<std::string, int>>()) {
        wrapper->AppStateSender->OnEventHandled(id, count);
    }
});

// Only a player whose record is older than the introduction of the goals has yet to see it.
const Progress GoalsIntroduced("GoalsIntroduced", [](const JsonValue& isIntroduced) {
    const auto& data = ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>()->Controller().Parts().DataController;
    data->Data().WasWhatsNewPopupShown = isIntroduced.To<bool>();
    data->SaveData();
});

}  // namespace
}  // namespace vellicor::desktop
