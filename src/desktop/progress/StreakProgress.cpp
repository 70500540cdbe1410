#include "core/di/ProjectContext.h"
#include "core/time/ETime.h"
#include "desktop/Progress.h"
#include "retention/streak/DailyStreakController.h"
#include "retention/streak/InstallStreak.h"

namespace vellicor::desktop {
namespace {

// The length of a streak whose last win was yesterday.
const Progress StreakDays("Streak", [](const JsonValue& days) {
    if (auto* streak = ProjectContext::GetInstance<retention::DailyStreakWrapper>()->Controller()) {
        streak->Data().SetStreak(days.To<int>(), core::ETime::Now().AddDays(-1));
    }
});

}  // namespace
}  // namespace vellicor::desktop
