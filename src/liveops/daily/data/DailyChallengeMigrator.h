#pragma once

#include "liveops/daily/data/DailyChallengeRecords.h"
#include "liveops/daily/data/LegacyRecords.h"

namespace vellicor::core {
class IDataProvider;
}

namespace vellicor::daily {

class DailyChallengeSettings;

// Converts the data of module versions before 3.0.0 into plain record files, which DailyChallengeDataProvider then
// adopts. Only the progress must survive: packs and catalogue can be fetched again.
class DailyChallengeMigrator {
public:
    DailyChallengeMigrator(IDataProvider& dataProvider, const DailyChallengeSettings& settings)
        : _dataProvider(dataProvider), _settings(settings) {}

    bool Migrate();  // returns false if it must run again
    static DailyChallengeModuleDataModel MigrateModuleData(const DailyChallengeCommonData& legacyData,
                                                           const DailyChallengeSettings& settings);

private:
    // Stores the flag before the step's work, so that no step runs twice. Returns false if it was set already.
    bool BeginStep(DailyChallengeCommonData& legacyData, bool DailyChallengeCommonData::*flag);
    DailyChallengeBackendDataModel MigrateResourceManagerData(const ResourceManagerData& legacyData) const;

    IDataProvider& _dataProvider;
    const DailyChallengeSettings& _settings;
};

}  // namespace vellicor::daily
