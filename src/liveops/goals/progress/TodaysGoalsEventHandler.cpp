#include "liveops/goals/progress/TodaysGoalsEventHandler.h"

#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"

namespace vellicor::goals {

void TodaysGoalsEventHandler::RegisterEvent(const std::string& id, int value) {
    if (value < 1) return;
    _timeController->CheckTime();  // in the first second after midnight the event would go to yesterday
    const int total = _dataController->TodaysModel().EventsData[id] += value;
    _dataController->SaveData();
    EventHandled(id, total);
}

}  // namespace vellicor::goals
