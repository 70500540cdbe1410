#include "liveops/goals/TodaysGoalsTimeController.h"

#include "engine/Log.h"
#include "engine/Routine.h"

namespace vellicor::goals {

void TodaysGoalsTimeController::OnCreated() {
    _cachedTodayDate = Now().Date();
    _cachedHour = Now().Hour();
    StartRoutine(Timer());
}

void TodaysGoalsTimeController::CheckTime() {
    const DateTime now = Now();
    if (std::exchange(_cachedTodayDate, now.Date()) != now.Date()) DateChanged();
    if (std::exchange(_cachedHour, now.Hour()) != now.Hour()) HourChanged();
}

Routine TodaysGoalsTimeController::Timer() {
    while (true) {
        co_await WaitReal(1);
        Contain([this] { CheckTime(); });  // a listener that throws must not stop the clock
    }
}

}  // namespace vellicor::goals
