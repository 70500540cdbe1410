#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"

namespace vellicor::desktop {
namespace {

struct PlayedDays {
    DateTime From, To;  // without To it is a single day
    float Progress = 1;
    bool IsCupShown = false;  // the month's cup has had its celebration

    static void Describe(auto& fields) {
        fields.template Class<PlayedDays>();
        fields("From", &PlayedDays::From, Public);
        fields("To", &PlayedDays::To, Public);
        fields("Progress", &PlayedDays::Progress, Public);
        fields("IsCupShown", &PlayedDays::IsCupShown, Public);
    }
};

// Days of the daily challenge: [{"From": "2026-02-01", "To": "2026-02-27"}, {"From": "2026-03-05", "Progress": 0.4}].
// Even with an empty list the player has seen the calendar's tutorial.
const Progress DailyDays("DailyDays", [](const JsonValue& list) {
    auto& store = ProjectContext::GetInstance<daily::DailyChallengeController>()->DataController();
    for (const PlayedDays& days : list.To<std::vector<PlayedDays>>()) {
        for (DateTime day = days.From; day <= std::max(days.From, days.To); day = day.AddDays(1)) {
            store.UpdateProgressForDay(day, days.Progress);
            if (days.IsCupShown) store.UpdateAwardStateForMonth(day, true);
        }
    }
    store.Data().IsTutorialShown = true;
    store.SaveModuleData();
});

}  // namespace
}  // namespace vellicor::desktop
