#pragma once

#include <string>

#include "engine/Event.h"

namespace vellicor::goals {

class TodaysGoalsDataController;
class TodaysGoalsTimeController;

// Counts what the host reports. Every kind is counted, whether or not it is a goal today.
class TodaysGoalsEventHandler : public Object {
public:
    TodaysGoalsEventHandler(Ref<TodaysGoalsDataController> dataController,
                            Ref<TodaysGoalsTimeController> timeController)
        : _dataController(std::move(dataController)), _timeController(std::move(timeController)) {}

    void RegisterEvent(const std::string& id, int value);

    Event<const std::string& /*id*/, int /*dayTotal*/> EventHandled;
    Event<> SyncData, MigrateData;  // the counts may have been replaced

private:
    Ref<TodaysGoalsDataController> _dataController;
    Ref<TodaysGoalsTimeController> _timeController;
};

}  // namespace vellicor::goals
