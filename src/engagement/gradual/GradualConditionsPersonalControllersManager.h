#pragma once

#include <map>
#include <utility>

#include "engagement/gradual/GradualConditionsPersonalController.h"

namespace vellicor::engagement {

// Creates the controller of each event that is asked for, and keeps it for the run.
class GradualConditionsPersonalControllersManager : public Object {
public:
    GradualConditionsPersonalControllersManager(std::shared_ptr<GradualConditionsSaveDataWrapper> saveData,
                                                std::shared_ptr<IAdapterGradual> adapter,
                                                std::shared_ptr<GradualConditionsConfigController> config);

    // Returns null while there is no set for the event.
    Ref<IGradualPersonalController> TryGetGradualPersonalController(uint32_t subId, uint32_t eventId);

private:
    struct Entry {
        std::shared_ptr<GradualConditionsPersonalController> Controller;
        bool UsesSavedSet = false;
    };

    std::optional<IndexedConditionSet> ChooseConditions(uint32_t subId, uint32_t eventId);
    void OnConfigUpdated();

    std::shared_ptr<GradualConditionsSaveDataWrapper> _saveData;
    std::shared_ptr<IAdapterGradual> _adapter;
    std::shared_ptr<GradualConditionsConfigController> _config;
    std::shared_ptr<GradualConditionsService> _service;
    std::map<std::pair<uint32_t, uint32_t>, Entry> _controllers;  // by sub-module and event
};

}  // namespace vellicor::engagement
