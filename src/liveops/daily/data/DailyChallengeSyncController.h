#pragma once

#include "liveops/daily/data/DailyChallengeRecords.h"
#include "storage/Bytes.h"

namespace vellicor::daily {

class DailyChallengeDataController;
class DailyChallengeSettings;
struct DailyChallengeCommonData;

// The progress as bytes for the cloud, and the merge of a copy from there. Each day keeps the greater progress and the
// calendar the earlier first month, so copies merge in any order.
class DailyChallengeSyncController : public Object {
public:
    DailyChallengeSyncController(Ref<DailyChallengeDataController> dataController,
                                 std::shared_ptr<DailyChallengeSettings> settings)
        : _dataController(std::move(dataController)), _settings(std::move(settings)) {}

    storage::Bytes GetSyncData() const;        // returns no bytes if the record can't be encoded
    bool SetSyncData(storage::ByteView data);  // returns false, and changes nothing, if the bytes are no record
    void SetLegacyModuleData(const DailyChallengeCommonData& legacyData);
    void SetModuleData(const DailyChallengeModuleDataModel& externalData);
    static DailyChallengeModuleDataModel MergeData(const DailyChallengeModuleDataModel& local,
                                                   const DailyChallengeModuleDataModel& externalData);

private:
    Ref<DailyChallengeDataController> _dataController;
    std::shared_ptr<DailyChallengeSettings> _settings;
};

}  // namespace vellicor::daily
