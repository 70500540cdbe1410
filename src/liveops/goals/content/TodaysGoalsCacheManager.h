#pragma once

#include "liveops/goals/TodaysGoalsInitializationData.h"
#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "storage/Bytes.h"

namespace vellicor::goals {

struct TodaysGoalsCacheDataWrapper;

// Keeps the balance package and the level packages on the device. A new version of a package that is in use is staged
// beside it until ApplyUpdates.
class TodaysGoalsCacheManager : public Object {
public:
    explicit TodaysGoalsCacheManager(const TodaysGoalsInitializationData& host);

    Event<int /*sequence*/> LevelPackageSaved;  // not for one that is only staged

    static std::string PrePath();
    // Every path from the service reaches the disk through here. Returns an empty text if it would leave the cache.
    static std::string GetFilePath(std::string_view name);

    const CacheManagerData& Data() const { return Record(); }
    bool IsPackageExist(int sequence) const;
    bool IsBalanceExist() const;

    // These return false, and change nothing, if the file can't be written.
    bool TrySaveBalancePackage(const KeyValuePairStringUint& package, storage::ByteView data);
    bool TrySaveContentPackage(int sequence, const KeyValuePairStringUint& package, storage::ByteView data);
    void ApplyUpdates();

    void DeleteBalancePackage();  // with its staged update
    void DeletePackage(int sequence);
    void DeletePackagesCacheExcluding(const TodaysGoalsBackendContentModel& backendPackages);
    static void RemoveCachedData(storage::LocalStorage& localStorage);

private:
    CacheManagerData& Record() const;
    void ApplyBalanceUpdate();
    void ApplyPackagesUpdate();
    bool IsUsedByAnother(int sequence, const std::string& file) const;

    std::shared_ptr<TodaysGoalsCacheDataWrapper> _dataProvider;
};

}  // namespace vellicor::goals
