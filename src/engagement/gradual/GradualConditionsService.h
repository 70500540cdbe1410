#pragma once

#include "engagement/gradual/GradualConditionsConfigController.h"

namespace vellicor::engagement {

// Binds sub-modules to condition sets. The first sub-module whose banner shows gets the first set, the next one the
// second, and so on; all further ones share the last set.
class GradualConditionsService {
public:
    GradualConditionsService(std::shared_ptr<GradualConditionsSaveDataWrapper> saveData,
                             std::shared_ptr<GradualConditionsConfigController> config)
        : _saveData(std::move(saveData)), _config(std::move(config)) {}

    // Returns whether the set is still free or is the sub-module's already. It takes a free one, but saves nothing.
    bool TryApplyConditionIdForSub(uint32_t subId, uint32_t conditionId);
    std::optional<IndexedConditionSet> GetNewCondition() const { return _config->TryGetNextEventCondition(); }
    // Saves the binding. An event that has a saved set already keeps it.
    void SaveConditions(uint32_t subId, uint32_t eventId, const IndexedConditionSet& conditions);
    void SaveDone(uint32_t subId);

private:
    std::shared_ptr<GradualConditionsSaveDataWrapper> _saveData;
    std::shared_ptr<GradualConditionsConfigController> _config;
};

}  // namespace vellicor::engagement
