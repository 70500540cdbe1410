#pragma once

#include "core/data/FileBinaryDataProvider.h"
#include "core/data/IDataProvider.h"
#include "engine/Object.h"
#include "savedata/sync/SyncRecords.h"

namespace vellicor::savedata {

// The sync module's two files: its bookkeeping, and the received profiles that wait to be applied. Every change is
// written at once and atomically. Nothing here throws: a file that cannot be read counts as missing.
class SyncDataManagerLocalData : public Object {
public:
    explicit SyncDataManagerLocalData(IDataProvider& preferences);

    // Returns true if there was no bookkeeping file, but an older version has left its state in the preferences.
    bool IsNeedToMigrateLocalData() const { return _isNeedToMigrateLocalData; }

    uint8_t SyncCloudPermissionStateByte() const { return _data.SyncCloudPermissionStateByte; }
    void SetSyncCloudPermissionStateByte(uint8_t state);
    const LocalProfileData& GetLocalProfileData() const { return _data.LocalProfileData; }
    void SetLocalProfileData(LocalProfileData profile);
    std::string GetLastSyncDataHash(const std::string& dataKey) const;  // returns "" if there is none
    void SetLastSyncDataHash(const std::string& dataKey, const std::string& hash) {
        SetLastSyncDataHashes({{dataKey, hash}});
    }
    void SetLastSyncDataHashes(const std::map<std::string, std::string>& hashes);  // by data key

    SyncWaitData GetSyncWaitData();
    bool SetSyncWaitData(const SyncWaitData& waitData);  // returns false if it could not be stored
    void ClearWaitData();

    // Forgets everything but the permission, so that every remote record counts as new again.
    void ForgetRemoteRecords();

private:
    void RecoverFromDamagedWaitData();
    bool SaveLocalData();

    FileBinaryDataProvider _files{FileDataType::OpsSave, "com.talvenor.sync"};
    LocalData _data;
    bool _isNeedToMigrateLocalData = false;
};

}  // namespace vellicor::savedata
