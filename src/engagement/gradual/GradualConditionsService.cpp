/*
 * Keeps the record of which sub-module holds which condition set and which ones are done. Claiming
 * a set changes the data in memory; the save that follows writes it.
 */
#include "engagement/gradual/GradualConditionsService.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

namespace vellicor::engagement {

bool GradualConditionsService::TryApplyConditionIdForSub(uint32_t subId, uint32_t conditionId) {
    GradualConditionsCommonDataModel& data = *_saveData->Data();
    GradualConditionsSubItem* sub = data.FindSub(subId);
    // An older index is accepted only from the sub-module already bound to it.
    if (conditionId != data.CurrentConditionsIndex) return sub && sub->ConditionsIndex == conditionId;
    if (sub) {
        sub->ConditionsIndex = conditionId;
    } else {
        // If the index is 2, a new sub-module takes set 2 and the index becomes 3, so others
        // waiting on set 2 are refused. SaveConditions must follow, as it creates the entry that
        // records the owner.
        ++data.CurrentConditionsIndex;
    }
    return true;
}

void GradualConditionsService::SaveConditions(uint32_t subId, uint32_t eventId, const IndexedConditionSet& conditions) {
    GradualConditionsCommonDataModel& data = *_saveData->Data();
    GradualConditionsSubItem* sub = data.FindSub(subId);
    if (!sub) sub = &data.InProgress.emplace_back(GradualConditionsSubItem{.SubId = subId});
    sub->ConditionsIndex = conditions.Index;
    if (!data.FindEvent(subId, eventId))
        sub->Events.push_back({eventId, ToFileTimeUtc(ETime::UtcNow()), conditions.Set});
    _saveData->Write();
}

void GradualConditionsService::SaveDone(uint32_t subId) {
    if (_saveData->Data()->IsDone(subId)) return;
    _saveData->Data()->Done.push_back(subId);
    _saveData->Write();
}

}  // namespace vellicor::engagement
