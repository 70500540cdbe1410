#pragma once

#include "core/data/IDataProvider.h"
#include "engine/Object.h"

namespace vellicor::savedata {

// Converts the daily challenge's data of versions before 3.0.0. It must be bound before the early migrations run.
class IDailyChallengeMigrator : public Object {
public:
    // Returns true when nothing is left to convert. Without the module, old data keeps waiting for it.
    virtual bool Migrate(IDataProvider& preferences) { return !preferences.HasKey("DailyChallenge_Data"); }
};

}  // namespace vellicor::savedata
