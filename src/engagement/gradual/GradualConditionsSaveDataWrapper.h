/*
 * Ties the player's progress record to its place in local storage and declares the serializer for
 * it.
 */
#pragma once

#include "engagement/gradual/GradualConditionsRecords.h"
#include "storage/local/DataWrapper.h"
#include "storage/serializer/SerializationFacade.h"

namespace vellicor::engagement {

// One instance covers both the configuration and the saved progress, which share the condition set
// types.
const storage::SerializationFacade& GradualConditionsSerializer();

class GradualConditionsSaveDataWrapper : public storage::LazyDataWrapper<GradualConditionsCommonDataModel> {
public:
    static constexpr const char *Directory = "com.talvenor.gradual-conditions", *FileName = "common";

protected:
    // Forgets the events that are older than three months.
    void ValidateDataAfterRead(GradualConditionsCommonDataModel& data) override;
};

}  // namespace vellicor::engagement
